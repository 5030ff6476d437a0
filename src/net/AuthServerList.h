#pragma once
#include "engine/Pending.h"

#include <string>

/// A group of servers that the player can choose.
class AuthServerList {
public:
    explicit AuthServerList(std::string entry) : entry(std::move(entry)) {}

    int seqID = 0, displayType = 0, sortingPriority = 0;
    std::string seqName;
    std::string entry;

    static int defaultUserSeq() { return PENDING("choosing a server", 0); }
    static std::string defaultUserConfiguration() { return PENDING("choosing a server", std::string()); }
    static std::string Encode(int seqID, const std::string& seqName, int displayType, int sortingPriority,
                              const std::string& ip, int port, const std::string& resIP, int resPort, int webPort) {
        return PENDING("choosing a server", seqName);
    }
};

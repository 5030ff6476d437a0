#pragma once
#include "ground/net/IntroInfo.h"

#include <map>
#include <string>
#include <vector>

enum class eStoreType : int;

/// What the authentication server reports before anyone signs in. Servers that it doesn't list count as open for new
/// characters.
struct ServerStatusJson {
    /// Ignores unknown members. Throws FormatError if the text isn't valid JSON.
    static ServerStatusJson Parse(const std::string& text);

    struct Server {
        int group_id;
        int complex; // how busy the server is
        int state;
        int create_flg; // 1 if new characters can be created
    };
    /// An app version that is outdated in one store. Each member belongs to a store; the first one that isn't 0 counts.
    struct UpdateNotice {
        int as, gp, ts, gd;
    };
    int ret = 0;
    std::string msg;
    std::vector<Server> servers;
    std::vector<UpdateNotice> update_notice;
    std::vector<IntroInfo> intro;

    // For a group of servers. Without an id, they use the current group.
    bool CanCreateCharacter() const;
    bool CanCreateCharacter(int seqID) const;
    int GetServerStatus() const;
    int GetServerStatus(int seqID) const; // how busy the group is; 1 if unknown

    std::map<eStoreType, std::vector<int>> GetUpdateInfo() const; // outdated app versions by store
    bool CanUpdateApp(eStoreType storeType, int curVersion) const;
};

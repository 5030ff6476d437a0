#pragma once
#include <memory>
#include <string>
#include <vector>

class AuthServerList;
class SocketInfo;

enum class eOrvaneServerType : int {
    DEV = 0, CBT = 1, SERVICE = 2, LOCAL = 3, TEST = 4, QUOLL_SERVER = 5, TW_TEST = 6, TW_SERVICE = 7, TW_BETA = 8,
    TH_TEST = 9, TH_SERVICE = 10, TH_BETA = 11, GLOBAL_TEST = 12, GLOBAL_STAGING = 13, GLOBAL_SERVICE = 14,
    GLOBAL_BETA = 15, JPN_TEST = 16, JPN_STAGING = 17, JPN_SERVICE = 18, JPN_BETA = 19, SKINK_SERVER = 999,
};

/// Where this build finds its servers.
struct OrvaneServerInfo {
    std::string BUNDLE_VERSION = "1.0.0";
    int APP_VERSION = 1;
    eOrvaneServerType serverType = eOrvaneServerType::LOCAL;

    std::string IP = "127.0.0.1"; // the authentication server
    int PORT = 0;
    std::string ResDownIP = "127.0.0.1"; // the resource server
    int ResDownPORT = 0;
    std::string dataDownURL;             // where the data bases are downloaded from
    std::string assetVersion;
    std::string ORVANE_AUTH_ZONE = "orvane_auth";
    std::string ORVANE_GAME_ZONE = "orvane"; // followed by the zone's number

    /// Hosts that a server may send the client to; one that starts with a dot stands for all hosts of that domain.
    std::vector<std::string> serverHosts = {"127.0.0.1"};
    bool IsServerHost(const std::string& host) const;

    /// Takes over a group of servers.
    void SetBaseInfo(const AuthServerList& chosen);
    std::shared_ptr<SocketInfo> GetSocketInfo() const; // a new connection to the authentication server
};

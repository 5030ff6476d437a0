#include "ground/net/QAMode.h"

#include "ground/net/NetworkManager.h"

bool Project::IsQAMode() {
    using enum eOrvaneServerType;
    const OrvaneServerInfo& server = NetworkManager::Instance()->orvaneServerInfo;
    for (const auto live : {GLOBAL_SERVICE, JPN_TEST, JPN_STAGING, JPN_SERVICE, JPN_BETA})
        if (server.serverType == live) return !server.IsLiveBuild;
    return true;
}

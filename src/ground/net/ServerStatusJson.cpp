#include "ground/net/ServerStatusJson.h"

#include "engine/Json.h"
#include "ground/core/ValueSets.h"
#include "ground/net/AuthServerList.h"

#include <algorithm>

ServerStatusJson ServerStatusJson::Parse(const std::string& text) {
    const Json json = Json::Parse(text);
    ServerStatusJson status{json["ret"].AsInt(), json["msg"].AsText()};
    for (const Json& each : json["servers"].Items())
        status.servers.push_back(
            {each["group_id"].AsInt(), each["complex"].AsInt(), each["state"].AsInt(), each["create_flg"].AsInt()});
    for (const Json& each : json["update_notice"].Items())
        status.update_notice.push_back(
            {each["as"].AsInt(), each["gp"].AsInt(), each["ts"].AsInt(), each["gd"].AsInt()});
    for (const Json& each : json["intro"].Items())
        status.intro.push_back(
            {each["st"].AsText(), each["et"].AsText(), each["s"].AsInt(), each["u"].AsInt(), each["url"].AsText()});
    return status;
}

bool ServerStatusJson::CanCreateCharacter() const {
    const auto& current = *AuthServerList::CurrentServer;
    return !current || CanCreateCharacter(current->seqID);
}
bool ServerStatusJson::CanCreateCharacter(int seqID) const {
    const auto server = std::ranges::find(servers, seqID, &Server::group_id);
    return server == servers.end() || server->create_flg == 1;
}

int ServerStatusJson::GetServerStatus() const {
    const auto& current = *AuthServerList::CurrentServer;
    return current ? GetServerStatus(current->seqID) : 1;
}
int ServerStatusJson::GetServerStatus(int seqID) const {
    const auto server = std::ranges::find(servers, seqID, &Server::group_id);
    return server == servers.end() ? 1 : server->complex;
}

std::map<eStoreType, std::vector<int>> ServerStatusJson::GetUpdateInfo() const {
    using enum eStoreType;
    std::map<eStoreType, std::vector<int>> versions{{GOOGLE, {}}, {APPLE, {}}, {T_STORE, {}}, {POLL_WORTH, {}}};
    for (const UpdateNotice& notice : update_notice) {
        if (notice.as) versions[APPLE].push_back(notice.as);
        else if (notice.gp) versions[GOOGLE].push_back(notice.gp);
        else if (notice.ts) versions[T_STORE].push_back(notice.ts);
        else if (notice.gd) versions[POLL_WORTH].push_back(notice.gd);
    }
    return versions;
}

bool ServerStatusJson::CanUpdateApp(eStoreType storeType, int curVersion) const {
    return std::ranges::count(GetUpdateInfo()[storeType], curVersion) > 0;
}

#pragma once
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"
#include "sample/server/User.h"

#include <algorithm>

/// How far a client's connection has come; the server may be in another process.
struct Talk {
    bool isUnderWay = false; // a connection, a login or a farewell has yet to end
    bool isOpen = false;
    int sent = 0, heard = 0;
    char token[64] = {};

    static Talk Own(eSocketType type = eSocketType::GAME) {
        const auto socket = NetworkManager::Instance()->socketInfoDatas.Find(type);
        if (!socket) return {};
        const ServerClient& client = socket->serverClient;
        if (!socket->isConnected()) return {client.IsUnderWay()};
        Talk own{client.IsUnderWay(), true, client.commandsSent, client.commandsHeard};
        client.SessionToken().copy(own.token, sizeof own.token - 1);
        return own;
    }
    /// Each has heard all that the other said.
    bool IsWhole(const World& world) const {
        if (isUnderWay || !isOpen) return !isUnderWay;
        return std::ranges::any_of(world.users, [&](const ::User& user) {
            return user.token == token && user.commandsHeard == sent && user.commandsSent == heard;
        });
    }
};

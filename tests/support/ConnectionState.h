#pragma once
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"
#include "sample/server/User.h"

#include <algorithm>

/// The state of a client's connection. The server may be in another process.
struct ConnectionState {
    bool isUnderWay = false; // connecting, logging in or logging out
    bool isOpen = false;
    int sent = 0, heard = 0;
    char token[64] = {};

    static ConnectionState Own(eSocketType type = eSocketType::GAME) {
        const auto socket = NetworkManager::Instance()->socketInfoDatas.Find(type);
        if (!socket) return {};
        const ServerClient& client = socket->serverClient;
        if (!socket->isConnected()) return {client.IsUnderWay()};
        ConnectionState own{client.IsUnderWay(), true, client.commandsSent, client.commandsHeard};
        client.SessionToken().copy(own.token, sizeof own.token - 1);
        return own;
    }
    /// Whether both sides have handled all messages that the other sent.
    bool IsWhole(const World& world) const {
        if (isUnderWay || !isOpen) return !isUnderWay;
        return std::ranges::any_of(world.users, [&](const ::User& user) {
            return user.token == token && user.commandsHeard == sent && user.commandsSent == heard;
        });
    }
};

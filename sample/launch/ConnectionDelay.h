#pragma once
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"

/// Whether the client is only waiting before it contacts a server again, so that the clock can be advanced.
inline bool IsConnectionDelaying() {
    NetworkManager& net = *NetworkManager::Instance();
    for (const eSocketType type : {eSocketType::AUTH, eSocketType::GAME})
        if (const auto socket = net.socketInfoDatas.Find(type); socket && socket->isAboutToAct()) return true;
    return net.NetState() == NetworkStateType::Auth_ServerWaiting;
}

#pragma once
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"

/// Whether the client only lets time pass before its next word to a server, so that whoever moves the clock may hurry.
inline bool IsConnectionDelaying() {
    NetworkManager& net = *NetworkManager::Instance();
    for (const eSocketType type : {eSocketType::AUTH, eSocketType::GAME})
        if (const auto socket = net.socketInfoDatas.Find(type); socket && socket->isAboutToAct()) return true;
    return net.NetState() == NetworkStateType::Auth_ServerWaiting;
}

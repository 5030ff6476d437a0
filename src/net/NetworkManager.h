#pragma once
#include "core/Singleton.h"
#include "net/ResultCode.h"

/// The connection to the servers.
class NetworkManager : public SingletonGameObject<NetworkManager> {
public:
    /// Back to the title, or to the game server if that will do.
    void Execute_RestartApp(eNetworkConnectType connectType);
    /// Delivers the replies that waited while a map or a scene was loading.
    void DequeueDelayedProtocol();
};

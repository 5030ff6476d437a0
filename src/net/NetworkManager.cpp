#include "net/NetworkManager.h"

#include "core/GameSceneManager.h"
#include "engine/Pending.h"

void NetworkManager::Execute_RestartApp(eNetworkConnectType) {
    PENDING("reconnecting, and the title window", GameSceneManager::Instance()->LoadScene(GameScene::Login, {}, true));
}
void NetworkManager::DequeueDelayedProtocol() { PENDING("replies that wait for a scene", static_cast<void>(0)); }

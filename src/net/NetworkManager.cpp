#include "net/NetworkManager.h"

#include "core/GameSceneManager.h"
#include "engine/Pending.h"
#include "net/SocketInfo.h"
#include "net/wire/GSCustom.h"

COMPONENT(NetworkManager);

std::string NetworkManager::OrvaneGameVersion() {
    const auto manager = Instance();
    return manager ? "v" + manager->orvaneServerInfo.BUNDLE_VERSION : "";
}
eNetworkConnectType NetworkManager::NETWORK_CONNECT_TYPE() {
    return PENDING("how the connection last started", eNetworkConnectType::DEFAULT);
}
void NetworkManager::SetNetState(const NetworkStateType* state) { PENDING("connection states", netState = state); }

bool NetworkManager::SendProtocol(const Protocol* protocol) {
    const auto game = socketInfoDatas.Find(eSocketType::GAME);
    if (game && game->isConnected()) return PENDING("ordered replies", game->Send(protocol), true);
    protocol->DequeuePayload();
    return false;
}
bool NetworkManager::IsSendPriorityQueueingType(const Protocol*) const { return PENDING("ordered replies", false); }
void NetworkManager::RecvProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply) {
    PENDING("replies that wait for a scene", protocol->Receive(reply, GSCustom::GetResultCode(reply)));
}
void NetworkManager::AddResponseCheck(const Protocol*, bool) { PENDING("watching for replies"); }
void NetworkManager::RemoveResponseCheck(const Protocol*) { PENDING("watching for replies"); }
void NetworkManager::DequeueDelayedProtocol() { PENDING("replies that wait for a scene"); }

void NetworkManager::Execute_RestartApp(eNetworkConnectType connectType) {
    if (connectType == eNetworkConnectType::NONE) return;
    PENDING("reconnecting, and the title window", GameSceneManager::Instance()->LoadScene(GameScene::Login, {}, true));
}
void NetworkManager::Execute_RestartApp(eNetworkConnectType, const std::string&) { PENDING("restart with a message"); }
void NetworkManager::Execute_ErrorPopup(const std::string&, std::function<void()>, std::function<void()>) {
    PENDING("messages of the connection");
}
void NetworkManager::Execute_QuitApp(float) { PENDING("quitting after a while"); }

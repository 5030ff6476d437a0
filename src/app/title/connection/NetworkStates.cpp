#include "app/patch/datacheck/NetworkState_DBCheck.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "game/hub/MultiGameManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/data/texts/cText.h"
#include "ground/net/AuthServerList.h"
#include "ground/net/BackToTheTitle.h"
#include "ground/net/NetworkBaseState.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/scenes/GameSceneManager.h"

static constexpr int SignInServerGoneText = 260520;

namespace {

/// Base class for states that communicate with a server.
class ServerState : public NetworkBaseState {
protected:
    /// Replaces the last connection of the same kind and connects. The callback is only called after a success.
    void Open(const std::shared_ptr<SocketInfo>& socket, std::function<void()> onConnected);
    /// Requests the account's data and passes it to MultiGameManager. The callback is only called after a success.
    void LoadUserInfo(std::function<void()> onComplete);
};

void ServerState::Open(const std::shared_ptr<SocketInfo>& socket, std::function<void()> onConnected) {
    const auto connected = Bound(this, [onConnected = std::move(onConnected)](bool result) {
        if (result) onConnected();
    });
    netManager->socketInfoDatas.Add(socket, Bound(this, [this, socket, connected] {
        lServer = socket.get();
        lServer->Connect(connected);
    }));
}

void ServerState::LoadUserInfo(std::function<void()> onComplete) {
    MultiGameManager::Instance()->ServerTimeReqTime = Clock::RealTime();
    auto body = std::make_shared<GSObject>();
    body->PutByte("1", static_cast<uint8_t>(UserGameSettings::LanguageSetting()));
    const std::function<void()> goOn = Bound(this, std::move(onComplete));
    Protocol::USER_INFO->Send(body, [goOn](bool isSuccess, const auto& reply, const ResultCode* code) {
        const auto hub = MultiGameManager::Instance();
        hub->ServerTimeResTime = Clock::RealTime();
        hub->onResponseUserInfo(isSuccess, reply, code);
        if (isSuccess) goOn();
        else BackToTheTitle(Protocol::USER_INFO, code);
    });
}

/// The player has chosen how to sign in. The next frame continues with the authentication server.
class NetworkState_Intro : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        manager.ClearErrorMsgUI(); // the messages were about the previous connection
        Engine::Post(Bound(this, [this] { MoveToAuthServer(); }));
    }
    void MoveToAuthServer() { netManager->SetNetState(NetworkStateType::Auth_Server); }
};

/// Signs in to the authentication server, which returns the game server's address.
class NetworkState_AuthServer : public ServerState {
    void Init(NetworkManager& manager) override {
        ServerState::Init(manager);
        isCompletedAuthLogin = isReceivedGameServerInfo = false;
        RegisterAuthserver();
    }
    void RegisterAuthserver() { Open(netManager->orvaneServerInfo.GetSocketInfo(), [this] { LoginAuthServer(); }); }
    /// Sends two requests and waits for both replies.
    void LoginAuthServer() {
        const auto noting = [this](bool& flag) {
            return Bound(this, [this, &flag](bool result) {
                flag = result;
                CheckRequest();
            });
        };
        lServer->RequestGameServerInfo(noting(isReceivedGameServerInfo));
        lServer->Login(noting(isCompletedAuthLogin));
    }
    void CheckRequest() {
        if (!isCompletedAuthLogin || !isReceivedGameServerInfo) return;
        const auto removed = [this](bool result) {
            if (!result) return;
            if (SDKManager::Instance()->UserSdkInfo()->GsIsTossServer) MoveToTossServer();
            else MoveToGameServer();
        };
        netManager->socketInfoDatas.Remove(lServer ? &lServer->serverClient : nullptr, Bound(this, removed));
    }
    void MoveToGameServer() { netManager->SetNetState(NetworkStateType::Game_Server); }
    /// Another authentication server is responsible for this user.
    void MoveToTossServer() {
        OrvaneServerInfo& server = netManager->orvaneServerInfo;
        const auto user = SDKManager::Instance()->UserSdkInfo();
        server.assetVersion = user->GsAppVer;
        const AuthServerList base(AuthServerList::defaultUserConfiguration());
        const AuthServerList next(AuthServerList::Encode(base.seqID, base.seqName, base.displayType,
                                                         base.sortingPriority, user->GsIP, user->GsPort, user->GsResIP,
                                                         server.ResDownPORT, 8080));
        if (!server.SetBaseInfo(next))
            return netManager->Execute_RestartApp(eNetworkConnectType::DEFAULT, cText::GetText(SignInServerGoneText));
        Init(*netManager);
    }
    bool isCompletedAuthLogin = false, isReceivedGameServerInfo = false;
};

/// The authentication server is full, so the player has to wait.
class NetworkState_AuthServerWaiting : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        WaitAndReconnectAuthServer();
    }
    void WaitAndReconnectAuthServer() {
        const auto user = SDKManager::Instance()->UserSdkInfo();
        const int seconds = user ? user->waitingTime : 0;
        if (seconds < 1) return MoveToAuthServer();
        const auto delay = static_cast<float>(seconds);
        GlobalDispatchTimer::Instance()->PushTimerJob([this] { MoveToAuthServer(); }, delay, this);
    }
    void MoveToAuthServer() { netManager->SetNetState(NetworkStateType::Auth_Server); }
};

/// Signs in to the game server, either for the first time or again during the game.
class NetworkState_GameServer : public ServerState {
    void Init(NetworkManager& manager) override {
        ServerState::Init(manager);
        RegisterGameserver();
    }
    void RegisterGameserver() {
        Open(SDKManager::Instance()->UserSdkInfo()->GetServer(), [this] { LoginGameServer(); });
    }
    void LoginGameServer() {
        Protocol::Reset(); // drops requests to the old server, as their replies won't come
        netManager->ResetPingPongTimer();
        lServer->Login(Bound(this, [this](bool result) {
            if (!result) return;
            if (netManager->prevNetState.back() == eNetworkStateType::IN_GAME) MoveToInGame();
            else MoveToDataCheck();
        }));
    }
    void MoveToInGame() { netManager->SetNetState(NetworkStateType::InGame); }
    void MoveToDataCheck() { GameSceneManager::Instance()->LoadScene(GameScene::DataCheck); }
};

class NetworkState_Lobby : public ServerState {
    void Init(NetworkManager& manager) override {
        ServerState::Init(manager);
        LoadUserInfo([] { GameSceneManager::Instance()->LoadScene(GameScene::Lobby); });
    }
};

class NetworkState_InGame : public ServerState {
    void Init(NetworkManager& manager) override {
        ServerState::Init(manager);
        Join(*NetworkManager::NETWORK_CONNECT_TYPE);
        *NetworkManager::NETWORK_CONNECT_TYPE = eNetworkConnectType::DEFAULT;
    }
    void Join(eNetworkConnectType connectType) {
        const auto hub = MultiGameManager::Instance();
        switch (connectType) {
        case eNetworkConnectType::SERVER_CHANGE: return hub->SendJoinGameMap_ServerChange(true);
        case eNetworkConnectType::SERVER_CHANGE_MOVE: return hub->SendJoinGameMap_ServerChange(false);
        case eNetworkConnectType::RECONNECT: return LoadUserInfo([hub] { hub->SendReJoinGameMap(); });
        case eNetworkConnectType::DEFAULT: // the lobby has already joined
        case eNetworkConnectType::NONE: return;
        }
    }
};

} // namespace

IMPLEMENT_HOOK(MakeNetworkState, [](const NetworkStateType& type) -> std::shared_ptr<NetworkBaseState> {
    switch (type.eStateType()) {
    case eNetworkStateType::INTRO: return std::make_shared<NetworkState_Intro>();
    case eNetworkStateType::AUTH_SERVER: return std::make_shared<NetworkState_AuthServer>();
    case eNetworkStateType::AUTH_SERVER_WAITING: return std::make_shared<NetworkState_AuthServerWaiting>();
    case eNetworkStateType::GAME_SERVER: return std::make_shared<NetworkState_GameServer>();
    case eNetworkStateType::DATA_DOWN: return std::make_shared<NetworkState_DBCheck>();
    case eNetworkStateType::LOBBY: return std::make_shared<NetworkState_Lobby>();
    case eNetworkStateType::IN_GAME: return std::make_shared<NetworkState_InGame>();
    case eNetworkStateType::NONE:
    case eNetworkStateType::ASSET_DOWN: return nullptr;
    }
    return nullptr;
});

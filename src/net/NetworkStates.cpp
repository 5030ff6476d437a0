#include "net/NetworkStates.h"

#include "core/GameSceneManager.h"
#include "core/GlobalDispatchTimer.h"
#include "data/db/cText.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "field/MultiGameManager.h"
#include "net/AuthServerList.h"
#include "net/NetworkManager.h"
#include "net/SDKManager.h"
#include "net/SocketInfo.h"
#include "patch/NetworkState_DBCheck.h"
#include "settings/UserGameSettings.h"

void NetworkBaseState::LoadUserInfo(std::function<void()> onComplete) {
    MultiGameManager::Instance()->ServerTimeReqTime = Clock::RealTime();
    auto body = std::make_shared<GSObject>();
    body->PutByte("1", static_cast<uint8_t>(UserGameSettings::LanguageSetting()));
    Protocol::USER_INFO->Send(body, Bound(this, [onComplete](bool isSuccess, const auto& reply, const ResultCode* code) {
        const auto hub = MultiGameManager::Instance();
        hub->ServerTimeResTime = Clock::RealTime();
        hub->onResponseUserInfo(isSuccess, reply, code);
        if (isSuccess) onComplete();
    }));
}

namespace {

class NetworkState_None : public NetworkBaseState {};

/// The sign-in data are there; the way to the authentication server starts with the next frame.
class NetworkState_Intro : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        Engine::Post(Bound(this, [this] { netManager->SetNetState(NetworkStateType::Auth_Server); }));
    }
};

/// Signs in at the authentication server, which names the game server.
class NetworkState_AuthServer : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        isCompletedAuthLogin = isReceivedGameServerInfo = false;
        RegisterAuthserver();
    }
    void RegisterAuthserver() {
        const auto socket = netManager->orvaneServerInfo.GetSocketInfo();
        netManager->socketInfoDatas.Add(socket, Bound(this, [this, socket] {
            lServer = socket.get();
            ConnectAuthServer();
        }));
    }
    void ConnectAuthServer() {
        lServer->Connect(Bound(this, [this](bool result) {
            if (result) LoginAuthServer();
        }));
    }
    /// Both answers are needed, in whichever order they come.
    void LoginAuthServer() {
        lServer->RequestGameServerInfo(Bound(this, [this](bool result) { isReceivedGameServerInfo = result, CheckRequest(); }));
        lServer->Login(Bound(this, [this](bool result) { isCompletedAuthLogin = result, CheckRequest(); }));
    }
    void CheckRequest() {
        if (!isCompletedAuthLogin || !isReceivedGameServerInfo) return;
        netManager->socketInfoDatas.Remove(&lServer->serverClient, Bound(this, [this](bool result) {
            if (!result) return;
            if (SDKManager::Instance()->UserSdkInfo()->GsIsTossServer) MoveToTossServer();
            else netManager->SetNetState(NetworkStateType::Game_Server);
        }));
    }
    /// Another authentication server is in charge of the user.
    void MoveToTossServer() {
        OrvaneServerInfo& server = netManager->orvaneServerInfo;
        const auto user = SDKManager::Instance()->UserSdkInfo();
        server.assetVersion = user->GsAppVer;
        const AuthServerList base(AuthServerList::defaultUserConfiguration());
        const AuthServerList next(AuthServerList::Encode(base.seqID, base.seqName, base.displayType,
                                                         base.sortingPriority, user->GsIP, user->GsPort, user->GsResIP,
                                                         server.ResDownPORT, 8080));
        if (!server.SetBaseInfo(next))
            return netManager->Execute_RestartApp(eNetworkConnectType::DEFAULT, cText::GetText(260520));
        Init(*netManager);
    }
    bool isCompletedAuthLogin = false, isReceivedGameServerInfo = false;
};

/// The authentication server has no room yet.
class NetworkState_AuthServerWaiting : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        const auto user = SDKManager::Instance()->UserSdkInfo();
        const int seconds = user ? user->waitingTime : 0;
        const auto again = [this] { netManager->SetNetState(NetworkStateType::Auth_Server); };
        if (seconds < 1) again();
        else GlobalDispatchTimer::Instance()->PushTimerJob(again, static_cast<float>(seconds), this);
    }
};

class NetworkState_GameServer : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        const auto socket = SDKManager::Instance()->UserSdkInfo()->GetServer();
        manager.socketInfoDatas.Add(socket, Bound(this, [this, socket] {
            lServer = socket.get();
            lServer->Connect(Bound(this, [this](bool result) {
                if (result) LoginGameServer();
            }));
        }));
    }
    void LoginGameServer() {
        netManager->ResetPingPongTimer();
        lServer->Login(Bound(this, [this](bool result) {
            if (!result) return;
            const auto& left = netManager->prevNetState;
            if (!left.empty() && left.back() == eNetworkStateType::IN_GAME) netManager->SetNetState(NetworkStateType::InGame);
            else GameSceneManager::Instance()->LoadScene(GameScene::DataCheck);
        }));
    }
};

class NetworkState_Lobby : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        LoadUserInfo([] { GameSceneManager::Instance()->LoadScene(GameScene::Lobby); });
    }
};

class NetworkState_InGame : public NetworkBaseState {
    void Init(NetworkManager& manager) override {
        NetworkBaseState::Init(manager);
        const auto hub = MultiGameManager::Instance();
        switch (std::exchange(*NetworkManager::NETWORK_CONNECT_TYPE, eNetworkConnectType::DEFAULT)) {
            case eNetworkConnectType::SERVER_CHANGE: return hub->SendJoinGameMap_ServerChange(true);
            case eNetworkConnectType::SERVER_CHANGE_MOVE: return hub->SendJoinGameMap_ServerChange(false);
            case eNetworkConnectType::RECONNECT:
                return LoadUserInfo([] { MultiGameManager::Instance()->SendReJoinGameMap(); });
            case eNetworkConnectType::DEFAULT: // the lobby has joined already
            case eNetworkConnectType::NONE: return;
        }
    }
};

template <class State>
std::shared_ptr<NetworkBaseState> Make() {
    return std::make_shared<State>();
}

} // namespace

DEFINE_ENUM(NetworkStateType, NETWORK_STATES)

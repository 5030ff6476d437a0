#include "ground/net/NetworkManager.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Scene.h"
#include "engine/device/Preferences.h"
#include "engine/draw/Screen.h"
#include "ground/core/Debugs.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/util/CommonUtilRoutines.h"
#include "ground/data/db/OrvaneDataDBType.h"
#include "ground/data/db/SQLManager.h"
#include "ground/data/db/SerializationConstants.h"
#include "ground/data/tables/cResource.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkBaseState.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"

#include <filesystem>

static constexpr int AwayTooLongText = 260524;

DEFINE_ENUM(NetworkStateType, NETWORK_STATES)
COMPONENT(NetworkManager);

IMPLEMENT_HOOK(ServerLatency, [] { return NetworkManager::Instance()->GetLatencyOfCurrentNode(); });
IMPLEMENT_HOOK(GameVersion, [] { // Instance() would start a client that isn't running yet
    return Scene::Find<NetworkManager>() ? NetworkManager::OrvaneGameVersion() : std::string();
});
IMPLEMENT_HOOK(IsReconnecting, [] {
    return *NetworkManager::NETWORK_CONNECT_TYPE == eNetworkConnectType::RECONNECT ||
           NetworkManager::Instance()->isReconnnecting;
});

std::string NetworkManager::OrvaneGameVersion() {
    const auto manager = Instance();
    return manager ? "v" + manager->orvaneServerInfo.BUNDLE_VERSION : "";
}

void NetworkManager::OnWake() {
    Project::Init();
    CustomConfig::LoadDefault();
    orvaneServerInfo.Load();
}

void NetworkManager::OnStart() {
    // Handlers can't be added earlier, as using this manager starts the client.
    OnClientStart(*this);
    OnGameStart.Add(OrvaneUIManager::Instance().Get(), &OrvaneUIManager::OnEndGoToTitle);
    OnRestartApp.Add(AndroidBackButtonManager::Instance().Get(), &AndroidBackButtonManager::ResetAllBackBtnStack);
    GameSceneManager::Instance()->OnSceneReady.Add(this, &NetworkManager::DequeueDelayedProtocol);
    GameSceneManager::Instance()->OnSceneFailed.Add(this, [this](const GameScene* scene) {
        if (scene != GameScene::Login) Execute_RestartApp(eNetworkConnectType::DEFAULT);
    });
    Screen::KeepAwake();
    PingPongCoroutine = CoroutineManager::Instance()->AddCoroutine(this, PingPong());
    StartRoutine(responseCheckRoutine());
    Execute_RestartApp(eNetworkConnectType::DEFAULT);
}

void NetworkManager::OnFrame() {
    endedStates.clear();
    socketInfoDatas.UpdateFunction();
}

void NetworkManager::OnDestroyCall() {
    SQLManager::Instance().RemoveAll();
    socketInfoDatas.RemoveAll();
    if (auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
}

// States.

void NetworkManager::EndState() {
    if (!state) return;
    state->End();
    endedStates.push_back(std::exchange(state, nullptr));
}

void NetworkManager::SetNetState(const NetworkStateType* next) {
    if (!next || next == netState) return;
    OnNetStateEnd(netState);
    EndState();
    prevNetState.push_back(curNetState());
    netState = next;
    const auto begun = state = MakeNetworkState(*next);
    if (begun) begun->Init(*this);
    // The state may already have switched to the next one.
    if (state == begun) OnNetStateStart(next);
}

void NetworkManager::OnQuit() { EndState(); }

void NetworkManager::OnPause(bool paused) {
    if (paused == isApplicationPause) return;
    isApplicationPause = paused;
    Clock::SetScale(paused ? 0 : 1);
    if (paused) {
        recentPausedTime = Clock::RealTime();
        curNetReachability = Device::NetworkReachability();
        return;
    }
    if (!CheckNetworkReachability(true) || Clock::RealTime() - recentPausedTime <= 300) return;
    if (socketInfoDatas.Find(eSocketType::GAME) && netState != NetworkStateType::None)
        Execute_RestartApp(eNetworkConnectType::RECONNECT, cText::GetText(AwayTooLongText));
    else Execute_RestartApp(eNetworkConnectType::DEFAULT, cText::GetText(RefusalTexts::ConnectionGone));
}

void NetworkManager::Execute_QuitApp(float delayTime) {
    if (delayTime > 0) StartRoutine(CommonUtil::ExecuteAfterTime(delayTime, [] { Engine::Quit(); }));
    else Engine::Quit();
}

// Ping.

Routine NetworkManager::PingPong() {
    for (;;) {
        while (pingPongState == E_PING_PONG_STATE::WAIT_PONG) co_yield CoroutineManager::Pass();
        co_yield CoroutineManager::Wait(30);

        const auto connect = *NETWORK_CONNECT_TYPE;
        if (!netState->requirePingPong || pingPongState == E_PING_PONG_STATE::WAIT_PONG ||
            connect == eNetworkConnectType::SERVER_CHANGE || connect == eNetworkConnectType::SERVER_CHANGE_MOVE)
            continue;
        const auto user = SDKManager::Instance()->UserSdkInfo();
        if (pingPongState == E_PING_PONG_STATE::RESPONSED_PONG && user)
            latencyTracker.Accumulate(user->GsIP, static_cast<float>((pongTime - pingTime) * 1000));
        pingTime = pongTime = Clock::Time();
        // If the ping can't be sent, try again instead of waiting for a reply.
        pingPongState = Protocol::REQUEST_PING->Send() ? E_PING_PONG_STATE::WAIT_PONG : E_PING_PONG_STATE::NONE;
    }
}

void NetworkManager::ResetPingPongTimer() {
    pingPongState = E_PING_PONG_STATE::NONE;
    auto* ping = CoroutineManager::Instance()->GetCoroutine(Ref<Component>(this), PingPongCoroutine);
    if (ping) ping->StartWait(30);
}

float NetworkManager::GetLatencyOfCurrentNode() const {
    const auto user = SDKManager::Instance()->UserSdkInfo();
    return user ? latencyTracker.GetLatency(user->GsIP) : 0;
}

// The game's data.

void NetworkManager::SetAES_IV(std::string iv) {
    aes_iv = std::move(iv);
    SerializationConstants::SetAES_IV(aes_iv);
}
std::shared_ptr<ByteArray> NetworkManager::GetEncrypterWithKeyIv(const std::string& text) const {
    return SocketInfo::GetEncrypterWithKeyIv(text);
}
std::string NetworkManager::GetEncrypterWithKeyIvToBase64(const std::string& text) const {
    return SocketInfo::GetEncrypterWithKeyIvToBase64(text);
}

void NetworkManager::CheckResServer() {
    if (Preferences::GetText(cResource::ServerKey) != orvaneServerInfo.dataDownURL) ResetResVer();
}

void NetworkManager::ResetResVer() {
    Preferences::SetText(cResource::ServerKey, orvaneServerInfo.dataDownURL);
    std::error_code none; // ignored: the folder may not exist
    std::filesystem::remove_all(OrvaneMainDBType::dirPath(), none);
    OrvaneMainDBType::SetmdbVer(-1);
    OrvaneDataDBType::ClearVersionPrefsData();
    Preferences::Save();
}

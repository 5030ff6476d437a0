#include "engine/Clock.h"
#include "engine/Format.h"
#include "ground/core/Debugs.h"
#include "ground/core/PerHero.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ClientResultCode.h"
#include "ground/net/MapState.h"
#include "ground/net/NetworkBaseState.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/net/SignInServices.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"

static constexpr int ServerSilentText = 260535;

using enum eNetworkConnectType;

static constexpr double LongestSession = 8 * 3600; // in seconds; after that, a reconnect needs a new login

static void OpenTitle() {
    const auto* title = UIControlType::GetIntroUIType(Project::currentType());
    CommonUtil::CloseUIByType(title);
    OrvaneUIManager::OpenUIControl(title);
}

void NetworkManager::Execute_RestartApp(eNetworkConnectType connectType) {
    if (connectType == NONE) return;
    const bool wasReconnect = connectType == RECONNECT;
    const bool isMapHalfMade = netState == NetworkStateType::InGame && CurrentMapState() == MapState::Building;
    const bool loading = GameSceneManager::Instance()->SceneChanging || isMapHalfMade;
    if (loading) {
        // Restart when loading has ended; if several restarts were requested, do the most thorough one. If a restart is
        // already running, it makes a new connection anyway, so only a return to the title goes further.
        const bool covered = restarting && (connectType != DEFAULT || *NETWORK_CONNECT_TYPE == DEFAULT);
        if (!covered) restartAfterLoading = std::min(restartAfterLoading, connectType);
        return;
    }
    restartAfterLoading = NONE;

    curNetReachability = Device::NetworkReachability();
    if (curNetReachability == Device::Reachability::NotReachable) connectType = DEFAULT;
    if (connectType == RECONNECT) {
        const bool canReconnect = netState == NetworkStateType::InGame &&
                                  GameSceneManager::Instance()->CurScene() == GameScene::Field &&
                                  Clock::RealTime() - SDKManager::Instance()->GSInitTime < LongestSession &&
                                  std::ranges::none_of(responseWaitList, &ProtocolData::useMask);
        if (!canReconnect) connectType = DEFAULT;
    }
    *NETWORK_CONNECT_TYPE = connectType;
    OnPlayStops();
    SDKManager::Instance()->RefreshServerUpdateKey();
    isReconnnecting = connectType == RECONNECT;
    restarting = true;

    if (connectType != SERVER_CHANGE) CleanUp(connectType == DEFAULT);
    const auto scenes = GameSceneManager::Instance();
    if (connectType != DEFAULT && scenes->mapLoadingPageScreen) scenes->mapLoadingPageScreen->Show(true);
    const auto loaded = [this, connectType, wasReconnect] {
        restarting = false;
        if (connectType != DEFAULT) return SetNetState(NetworkStateType::Game_Server);
        OpenTitle();
        // If no message is open, the player wouldn't know why the title appears.
        if (wasReconnect && !errorMsgUI) Execute_ErrorPopup(cText::GetText(RefusalTexts::ConnectionGone), {}, {});
    };
    scenes->LoadScene(GameScene::Login, Bound(this, loaded), true);
}

void NetworkManager::Execute_RestartApp(eNetworkConnectType connectType, const std::string& message) {
    OnPlayStops();
    socketInfoDatas.RemoveAll();
    if (connectType == RECONNECT) StartRoutine(WaitNetworkReachableAndRestartApp());
    else Execute_ErrorPopup(message, Bound(this, [this, connectType] { Execute_RestartApp(connectType); }), {});
}

Routine NetworkManager::WaitNetworkReachableAndRestartApp() {
    const auto reachable = [] { return Device::NetworkReachability() != Device::Reachability::NotReachable; };
    const auto reconnect = Bound(this, [this] { Execute_RestartApp(RECONNECT); });
    const bool show = !OrvaneUIManager::Instance()->isNetworkLoadingOn;
    if (show) OrvaneUIManager::Instance()->TurnOnNetworkLoadingUI(true);
    for (const double end = Clock::RealTime() + 10; !reachable() && Clock::RealTime() < end;) co_yield nullptr;
    if (show) OrvaneUIManager::Instance()->TurnOnNetworkLoadingUI(masked);
    if (reachable()) Execute_RestartApp(RECONNECT);
    else Execute_ErrorPopup(cText::GetText(NoNetworkText), reconnect, {});
}

bool NetworkManager::Execute_ChangeServer(const std::shared_ptr<GSObject>& serverInfo, bool bPartyMapMove) {
    const auto user = SDKManager::Instance()->UserSdkInfo();
    // If the address is unusable, SaveServerInfo has logged why, and the player stays here.
    if (!user || !user->SaveServerInfo(serverInfo, false)) return false;
    Drop(ClearPriorityQueue());
    m_bPartyMapMove = bPartyMapMove;
    SDKManager::Instance()->RefreshServerUpdateKey();
    Execute_RestartApp(bPartyMapMove ? SERVER_CHANGE : SERVER_CHANGE_MOVE);
    return true;
}

// Resetting.

void NetworkManager::CleanUp(bool resetAll) {
    errMsgQueue.clear();
    OnRestartApp();
    GameSceneManager::Instance()->ClearScene();
    reset(resetAll);
    OnFieldEnds(resetAll);
}

void NetworkManager::reset(bool resetAll) {
    OnReconnect(resetAll);
    // Any other restart cancels a change of server.
    if (*NETWORK_CONNECT_TYPE != SERVER_CHANGE_MOVE) OnCompleteChangeServer.Clear();
    *IsHighPriorityResponseTime = false;
    ClearErrorMsgUI();
    responseWaitList.clear();
    if (responseWarningUI) std::exchange(responseWarningUI, nullptr)->Close();
    Protocol::Reset();
    ClearPriorityQueue(); // nothing waits for these replies any more
    OrvaneUIManager::Instance()->CloseAllUIWithoutException();
    SetMask(false);
    const auto project = Project::curProjectInfo();
    if (project && project->ContainPlatform(ePlatformType::POLL_WORTH)) SignOutOfProviders(false);
    if (!resetAll) return;

    SetNetState(NetworkStateType::None);
    isNewRes = false;
    if (const auto user = SDKManager::Instance()->UserSdkInfo()) user->ClearServerInfo();
    socketInfoDatas.RemoveAll();
    EndAccount();
    OnGameStart();
}

// Messages, one at a time.

static Ref<OrvaneUIControl> AskYesOrNo(const std::string& message, std::function<void()> yes,
                                       std::function<void()> no) {
    return OrvaneUIManager::YesNoPopup(message, std::move(yes), std::move(no), {}, {}, UIPriorType::system);
}

void NetworkManager::Execute_ErrorPopup(const std::string& message, std::function<void()> conformClick,
                                        std::function<void()> cancelClick) {
    if (std::ranges::find(errMsgQueue, message, &ErrorMsg::message) == errMsgQueue.end())
        errMsgQueue.push_back({message, std::move(conformClick), std::move(cancelClick)});
    DequeueErrorMsg();
}

void NetworkManager::DequeueErrorMsg() {
    if (errorMsgUI || errMsgQueue.empty()) return;
    const ErrorMsg next = std::move(errMsgQueue.front());
    errMsgQueue.pop_front();
    const auto button = [this](std::function<void()> click) {
        return Bound(this, [this, click = std::move(click)] {
            errorMsgUI = nullptr;
            if (click) click();
            DequeueErrorMsg();
            UpdateMask();
        });
    };
    const auto confirm = button(next.conformClick);
    errorMsgUI = next.cancelClick ? AskYesOrNo(next.message, confirm, button(next.cancelClick))
                                  : OrvaneUIManager::YesPopup(next.message, confirm, UIPriorType::system);
    UpdateMask();
}

void NetworkManager::ClearErrorMsgUI() {
    errMsgQueue.clear();
    if (!errorMsgUI) return;
    std::exchange(errorMsgUI, nullptr)->Close();
    UpdateMask();
}

// Missing replies.

Routine NetworkManager::responseCheckRoutine() {
    for (;; co_yield YieldInstructionCache::WaitForSeconds(1)) {
        if (responseWarningUI) continue;
        const auto isLate = [](const ProtocolData& each) { return Clock::Time() - each.t > 30; };
        const auto late = std::ranges::find_if(responseWaitList, isLate);
        if (late == responseWaitList.end()) continue;
        const ProtocolData entry = *late;
        responseWaitList.erase(late);
        OpenResponseDelayPopup(entry);
        UpdateMask();
    }
}

void NetworkManager::OpenResponseDelayPopup(const ProtocolData& entry) {
    const Protocol* protocol = entry.protocol;
    const int id = protocol->msgID();
    ClientResultCode::WARNING->Execute(Format("[ResponseDelay] {0}", id));
    // The server may have carried out the request, so the message doesn't say that it failed. The reconnect loads the
    // true state.
    const std::string message = cText::GetText(protocol == Protocol::CONNECT_AUTH ? id : ServerSilentText);
    const auto restart = Bound(this, [this, protocol, id] {
        Debugs::LogErrorFormat("[ResponseDelay] {0} : Restart", id);
        if (protocol == Protocol::CONNECT_AUTH) Device::OpenUrl(orvaneServerInfo.communityURL());
        responseWarningUI = nullptr;
        UpdateMask();
        Execute_RestartApp(RECONNECT);
    });
    const auto ignore = Bound(this, [this, protocol, id, useMask = entry.useMask] {
        Debugs::LogErrorFormat("[ResponseDelay] {0} : Ignore", id);
        responseWarningUI = nullptr;
        AddResponseCheck(protocol, useMask);
        UpdateMask(); // another awaited reply may need the mask
    });
    responseWarningUI = AskYesOrNo(message, restart, ignore);
    if (responseWarningUI) responseWarningUI->NpcNo = id;
}

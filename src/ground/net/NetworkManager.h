#pragma once
#include "engine/device/Device.h"
#include "engine/net/GSObject.h"
#include "ground/core/Occasion.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/net/NetworkStateType.h"
#include "ground/net/OrvaneServerInfo.h"
#include "ground/net/ResultCode.h"
#include "ground/net/SocketInfoDatas.h"
#include "ground/net/WaitingReplies.h"
#include "ground/net/wire/LatencyTracker.h"

#include <deque>

class NetworkBaseState;
class NetworkManager;
class OrvaneUIControl;
struct PriorityQueueingType;
struct Protocol;

/// The client starts: the game adds its listeners.
inline constinit Occasion<NetworkManager&> OnClientStart;

enum class eGamePlayMode : int { SINGLE = 0, MULTI = 1 };
enum class E_PING_PONG_STATE : int { NONE = 0, WAIT_PONG = 1, RESPONSED_PONG = 2 };

/// The connection to the servers: its state, the road of every command, and how it starts again. Making it starts the
/// client: the edition, the default configuration, and the way to the title.
class NetworkManager : public SingletonGameObject<NetworkManager> {
public:
    static std::string OrvaneGameVersion(); // "v" and the bundle's version
    OrvaneServerInfo orvaneServerInfo;
    eGamePlayMode netPlayMode = eGamePlayMode::MULTI;

    // The connection's state (NetworkManager.cpp).

    const NetworkStateType* NetState() const { return netState; }
    eNetworkStateType curNetState() const { return netState->eStateType(); }
    /// Ends the current state and begins another; nothing for the current one or none.
    void SetNetState(const NetworkStateType* state);
    std::vector<eNetworkStateType> prevNetState; // every state that was left, in order
    Signal<const NetworkStateType*> OnNetStateStart, OnNetStateEnd;

    SocketInfoDatas socketInfoDatas;
    Device::Reachability curNetReachability = Device::Reachability::NotReachable; // as last noted
    /// Whether the network is the one it was. With showMsg a changed or lost one starts a reconnect.
    bool CheckNetworkReachability(bool showMsg);

    // The key and initial vector of the game's data, as hexadecimal texts; empty before the server has sent them.
    const std::string& AES_KEY() const { return aes_key; }
    const std::string& AES_IV() const { return aes_iv; }
    void SetAES_KEY(std::string key) { aes_key = std::move(key); }
    void SetAES_IV(std::string iv);                                                  // also opens the main data bases
    std::shared_ptr<ByteArray> GetEncrypterWithKeyIv(const std::string& text) const; // null without key and vector
    std::string GetEncrypterWithKeyIvToBase64(const std::string& text) const;        // empty without

    /// Forgets the downloaded data if it came from another server.
    void CheckResServer();
    void ResetResVer();

    void ReceivedPong() { pingPongState = E_PING_PONG_STATE::RESPONSED_PONG; }
    void ResetPingPongTimer(); // the next ping comes in 30 seconds
    float GetLatencyOfCurrentNode() const;

    bool isApplicationPause = false;
    bool isNewRes = false;                                 // the data check has downloaded new data
    bool changeLanguageOnly = false;                       // it only changes the language
    inline static PerRun<bool> IsHighPriorityResponseTime; // the player is in another app on the game's behalf
    void Execute_QuitApp(float delayTime);

    // The road of every command (NetworkManagerMessages.cpp).

    /// Sends the oldest payload of a command, or drops it and gives false.
    bool SendProtocol(const Protocol* protocol);
    /// Whether a command must wait because the ordered replies of another one are still awaited.
    bool IsSendPriorityQueueingType(const Protocol* protocol) const;
    void RecvProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply);
    bool isQueueingProtocol() const { return !waitingProtocolList.empty(); }
    static bool isGameLoading(); // a map or a scene
    /// Delivers the replies that waited while one was loading, and does a restart that was asked for meanwhile.
    void DequeueDelayedProtocol();
    /// The seconds that a reply waited; 0 for one that didn't.
    static float GetProtocolDelayedTime(const std::shared_ptr<GSObject>& reply);
    /// Stops waiting for the replies of a move from one place on.
    void StopWaitingPriorityQueueing(const PriorityQueueingType* type, size_t removeStartIndex);

    /// Watches for a reply; with the mask the player can touch nothing meanwhile.
    void AddResponseCheck(const Protocol* protocol, bool enableMask);
    void RemoveResponseCheck(const Protocol* protocol);
    void RemoveResponseCheck(const Protocol* protocol, const GSObject& reply); // not for news of others
    void OnStartMapChange() { // no reply holds it up
        responseWaitList.clear();
        UpdateMask();
    }

    // Starting again (NetworkManagerRestart.cpp).

    /// Back to the title, or to the game server if that will do. While a map or a scene loads it waits for that.
    void Execute_RestartApp(eNetworkConnectType connectType);
    /// The same once the player has read the message; a reconnect waits for the network instead.
    void Execute_RestartApp(eNetworkConnectType connectType, const std::string& message);
    /// To the server that a reply names; a party that moves together keeps its scene. False for an unusable reply.
    bool Execute_ChangeServer(const std::shared_ptr<GSObject>& serverInfo, bool bPartyMapMove);
    bool m_bPartyMapMove = false; // until the new server has told who is on the map
    void reset(bool resetAll);
    inline static PerRun<eNetworkConnectType> NETWORK_CONNECT_TYPE; // how the connection last started again
    bool isReconnnecting = false;                                   // until the next map is loaded

    /// Shows a message once the earlier ones are read. Without a cancel action it has one button.
    void Execute_ErrorPopup(const std::string& message, std::function<void()> conformClick,
                            std::function<void()> cancelClick);
    void ClearErrorMsgUI();

    // What a restart raises, in this order. A party that moves together to another server hears the first alone.
    Signal<> OnPlayStops;     // the connection is gone or about to go; once more after a message about that
    Signal<> OnRestartApp;
    Signal<bool> OnReconnect; // with whether everything is reset
    Signal<> OnGameStart;     // if so: the account is forgotten
    Signal<bool> OnFieldEnds; // with the same as OnReconnect

    Signal<> OnLoadUserInfo;
    Signal<> OnCompleteChangeServer; // fired once, then cleared
    Signal<> OnEndOfDownloadResourcesForMiniGame;

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

private:
    static constexpr int NoNetworkText = 260536;

    void OnDestroyCall() override;
    void EndState();
    Routine PingPong();
    Routine responseCheckRoutine();
    Routine WaitNetworkReachableAndRestartApp();

    /// A reply that is awaited.
    struct ProtocolData {
        const Protocol* protocol;
        double t; // since, in game time
        bool useMask;
    };
    void UpdateMask();
    void SetMask(bool on);
    void ReceiveOfMove(const Protocol* protocol, const std::shared_ptr<GSObject>& reply, const ResultCode* rCode);
    void EnqueueDelayedProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply);
    void ExecProtocolData(const WaitingReplies::Reply& data);
    void RemoveWaitingProtocolList(std::string_view key);
    void RemoveAllWaitingProtocolList();
    /// Ends the move and gives the replies that waited; each is to be dropped.
    std::vector<WaitingReplies::Reply> ClearPriorityQueue();
    void Drop(const std::vector<WaitingReplies::Reply>& replies);

    void CleanUp(bool resetAll);
    void DequeueErrorMsg();
    void OpenResponseDelayPopup(const ProtocolData& entry);

    struct ErrorMsg {
        std::string message;
        std::function<void()> conformClick, cancelClick;
    };

    const NetworkStateType* netState = NetworkStateType::None;
    std::shared_ptr<NetworkBaseState> state;
    std::vector<std::shared_ptr<NetworkBaseState>> endedStates; // one may be running still
    std::string aes_key, aes_iv;

    std::vector<ProtocolData> responseWaitList;
    std::vector<std::string_view> waitingProtocolList; // keys of the ordered replies that are awaited
    WaitingReplies waitingReplies;
    bool masked = false;

    eNetworkConnectType restartAfterLoading = eNetworkConnectType::NONE;
    bool restarting = false; // the login scene is being loaded for it
    Ref<OrvaneUIControl> errorMsgUI, responseWarningUI;
    std::deque<ErrorMsg> errMsgQueue;

    double recentPausedTime = 0;
    Routine PingPongCoroutine;
    E_PING_PONG_STATE pingPongState = E_PING_PONG_STATE::NONE;
    double pingTime = 0, pongTime = 0; // of the last ping, and of its answer's arrival
    LatencyTracker latencyTracker;
};

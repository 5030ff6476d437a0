#pragma once
#include "engine/device/Device.h"
#include "engine/net/GSObject.h"
#include "ground/core/GlobalEvent.h"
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

/// Raised when the client starts, so that the game can add its event handlers.
inline constinit GlobalEvent<NetworkManager&> OnClientStart;

enum class eGamePlayMode : int { SINGLE = 0, MULTI = 1 };
enum class E_PING_PONG_STATE : int { NONE = 0, WAIT_PONG = 1, RESPONSED_PONG = 2 };

/// The connection to the servers: its state, sending and receiving commands, and restarts. Creating this manager starts
/// the client: it loads the edition and the default configuration, and opens the title screen.
class NetworkManager : public SingletonGameObject<NetworkManager> {
public:
    static std::string OrvaneGameVersion(); // "v" and the bundle's version
    OrvaneServerInfo orvaneServerInfo;
    eGamePlayMode netPlayMode = eGamePlayMode::MULTI;

    // The connection's state (NetworkManager.cpp).

    const NetworkStateType* NetState() const { return netState; }
    eNetworkStateType curNetState() const { return netState->eStateType(); }
    /// Ends the current state and begins another one. Does nothing if `state` is null or the current one.
    void SetNetState(const NetworkStateType* state);
    std::vector<eNetworkStateType> prevNetState; // all previous states, in order
    Signal<const NetworkStateType*> OnNetStateStart, OnNetStateEnd;

    SocketInfoDatas socketInfoDatas;
    Device::Reachability curNetReachability = Device::Reachability::NotReachable; // at the last check
    /// Whether the network connection is still the same. With showMsg, a changed or lost one starts a reconnect.
    bool CheckNetworkReachability(bool showMsg);

    // The key and initial vector for the game's data, as hexadecimal texts; empty until the server has sent them.
    const std::string& AES_KEY() const { return aes_key; }
    const std::string& AES_IV() const { return aes_iv; }
    void SetAES_KEY(std::string key) { aes_key = std::move(key); }
    void SetAES_IV(std::string iv); // also the key of the main databases
    std::shared_ptr<ByteArray> GetEncrypterWithKeyIv(const std::string& text) const; // null without a key and vector
    std::string GetEncrypterWithKeyIvToBase64(const std::string& text) const;        // empty without a key and vector

    /// Deletes the downloaded tables if they came from another server.
    void CheckResServer();
    void ResetResVer();

    void ReceivedPong() { pingPongState = E_PING_PONG_STATE::RESPONSED_PONG; }
    void ResetPingPongTimer(); // the next ping is sent in 30 seconds or later
    float GetLatencyOfCurrentNode() const;

    bool isApplicationPause = false;
    bool isNewRes = false;                                 // whether the data check has downloaded new data
    bool changeLanguageOnly = false;                       // whether the data check runs only to change the language
    inline static PerRun<bool> IsHighPriorityResponseTime; // whether the game has sent the player to another app
    void Execute_QuitApp(float delayTime);

    // Sending and receiving commands (NetworkManagerMessages.cpp).

    /// Sends the oldest queued payload of a command. If that isn't possible, drops it and returns false.
    bool SendProtocol(const Protocol* protocol);
    /// Whether a command can't be sent now, because it would start a change of map during another one.
    bool IsSendPriorityQueueingType(const Protocol* protocol) const;
    void RecvProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply);
    bool isQueueingProtocol() const { return !waitingProtocolList.empty(); }
    static bool isGameLoading(); // whether a map or a scene is loading
    /// Delivers the replies that were held back while a map or scene was loading, and does a restart that was requested
    /// meanwhile.
    void DequeueDelayedProtocol();
    /// How many seconds a reply was held back; 0 if it wasn't.
    static float GetProtocolDelayedTime(const std::shared_ptr<GSObject>& reply);
    /// Stops waiting for the replies of a change of map, from the one with this index on.
    void StopWaitingPriorityQueueing(const PriorityQueueingType* type, size_t removeStartIndex);

    /// Starts waiting for a reply. With the mask, the player can't touch anything until it comes.
    void AddResponseCheck(const Protocol* protocol, bool enableMask);
    void RemoveResponseCheck(const Protocol* protocol);
    /// Does nothing if `reply` is news of another player.
    void RemoveResponseCheck(const Protocol* protocol, const GSObject& reply);
    // Stops waiting for all replies, so that none of them blocks the player's input.
    void OnStartMapChange() {
        responseWaitList.clear();
        UpdateMask();
    }

    // Restarts (NetworkManagerRestart.cpp).

    /// Goes back to the title, or only connects to the game server again if that is enough. Waits while a map or scene
    /// loads.
    void Execute_RestartApp(eNetworkConnectType connectType);
    /// Shows the message first, and restarts when the player has read it. A reconnect shows no message, but waits for
    /// the network.
    void Execute_RestartApp(eNetworkConnectType connectType, const std::string& message);
    /// Connects to the server that a reply names. Set `bPartyMapMove` if the player joins a party there: the map then
    /// isn't cleared. Returns false if the reply is unusable.
    bool Execute_ChangeServer(const std::shared_ptr<GSObject>& serverInfo, bool bPartyMapMove);
    // true after a change of server to join a party, until the new server has sent who is on the map
    bool m_bPartyMapMove = false;
    void reset(bool resetAll);
    inline static PerRun<eNetworkConnectType> NETWORK_CONNECT_TYPE; // the kind of the latest restart
    bool isReconnnecting = false;                                   // true until the next map has loaded

    /// Shows a message after the player has closed all earlier ones. Without a cancel action it has only one button.
    void Execute_ErrorPopup(const std::string& message, std::function<void()> conformClick,
                            std::function<void()> cancelClick);
    void ClearErrorMsgUI();

    // Events of a restart, in this order. If the player changes servers to join a party, only the first one is raised.
    Signal<> OnPlayStops; // the connection is gone or will be soon; raised again after a message about that
    Signal<> OnRestartApp;
    Signal<bool> OnReconnect; // true if all data is reset, as for the title screen
    Signal<> OnGameStart;     // raised only if all data is reset, right after the account's data is cleared
    Signal<bool> OnFieldEnds; // with the same argument as OnReconnect

    Signal<> OnLoadUserInfo;
    Signal<> OnCompleteChangeServer; // raised once, then cleared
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

    /// A command whose reply is awaited.
    struct ProtocolData {
        const Protocol* protocol;
        double t; // since when, in game time
        bool useMask;
    };
    void UpdateMask();
    void SetMask(bool on);
    void ReceiveOfMove(const Protocol* protocol, const std::shared_ptr<GSObject>& reply, const ResultCode* rCode);
    void EnqueueDelayedProtocol(const Protocol* protocol, const std::shared_ptr<GSObject>& reply);
    void ExecProtocolData(const WaitingReplies::Reply& data);
    void RemoveWaitingProtocolList(std::string_view key);
    void RemoveAllWaitingProtocolList();
    /// Stops waiting for the replies of a change of map, and returns all replies that were held back. The caller must
    /// drop each of them.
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
    // Kept until the next frame, as one of them may still be running.
    std::vector<std::shared_ptr<NetworkBaseState>> endedStates;
    std::string aes_key, aes_iv;

    std::vector<ProtocolData> responseWaitList;
    std::vector<std::string_view> waitingProtocolList; // keys of the ordered replies still to come
    WaitingReplies waitingReplies;
    bool masked = false;

    eNetworkConnectType restartAfterLoading = eNetworkConnectType::NONE;
    bool restarting = false; // true while the login scene is loading for a restart
    Ref<OrvaneUIControl> errorMsgUI, responseWarningUI;
    std::deque<ErrorMsg> errMsgQueue;

    double recentPausedTime = 0;
    Routine PingPongCoroutine;
    E_PING_PONG_STATE pingPongState = E_PING_PONG_STATE::NONE;
    double pingTime = 0, pongTime = 0; // when the last ping was sent, and its reply came
    LatencyTracker latencyTracker;
};

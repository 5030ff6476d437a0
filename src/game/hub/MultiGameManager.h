#pragma once
#include "game/hub/AttackMessages.h"
#include "game/hub/Channel.h"
#include "game/hub/FieldEvents.h"
#include "game/hub/FightResults.h"
#include "game/hub/MonsterRelays.h"
#include "game/hub/OtherPlayers.h"
#include "ground/core/Singleton.h"
#include "ground/core/time/CharacterTimerJob.h"

#include <array>

class NetworkManager;
struct DCharSimpleInfo;
struct GameScene;
struct MAPEVENT;
struct ResultCode;

/// The hub of the shared field: what the own player does goes to the server through it, and what others do comes back.
/// A theme that others ask for has a header of its own, which is all that they include: Channel.h, FieldEvents.h and
/// the bases. The handlers of pushes register themselves (FieldPush.h).
class MultiGameManager : public SingletonGameObject<MultiGameManager>,
                         public FieldEvents,
                         public OtherPlayers,
                         public MonsterRelays,
                         public AttackMessages,
                         public FightResults {
public:
    using Action = std::function<void()>;

    // The room, and the way into the next (Channel.h).

    ChannelInfo channelInfo;
    RequestMapData requestMapData;
    void ProcessStartGame(); // after the room's contents have come
    void Reset() { channelInfo = {}; }

    struct PlayerRecentData {
        static void Init(); // the own character's health, for a new stage
    } playerRecentData;

    // The day's end, timed jobs (ServerClock.cpp). What the server's clock shows: ground/core/time/ServerTime.h.

    double ServerTimeReqTime = 0, ServerTimeResTime = 0; // real time of asking for the account's data, and of the reply

    void StartDayResetTimer();
    void HotTimeReset();
    void ResetAccountData();

    /// A reset that the server announces at the day's end, and that the client does by itself if it doesn't.
    struct IResetter {
        enum class Type : int { DailyMission = 0, MultiDungeon = 1 };
        float ResetTime; // minutes that it waits
        void (*OnDoReset)();
        bool NeedTimerReset = false;
        DateTime NextResetTime;
        void SetNeedReset(bool value);
        void DoReset();
    };
    IResetter& Resetter(IResetter::Type type) { return reseterList[static_cast<size_t>(type)]; }

    bool doDataMonitoring = false; // from the join on: jobs run, one every three seconds at most
    void AddCharacterTimerJob(CharacterTimerJob job);
    void RemoveCharacterTimerJob(const std::string& key);

    // Joining (Join.cpp, JoinReply.cpp, UserInfo.cpp).

    void onResponseUserInfo(bool isSuccess, const Record& reply, const ResultCode* resultCode);
    void SendJoinGameMap(const DCharSimpleInfo& charSimpleInfo);
    void OnSendJoinGameMap(bool isSuccess, const Record& reply, const DCharSimpleInfo& charSimpleInfo);
    void SendReJoinGameMap();
    void SendJoinGameMap_ServerChange(bool skipFieldMapInfo);
    void OnSendRejoinGameMap(const Record& reply);
    Routine dungeonInfoRequestingRoutine; // of the solo ones, after a join; it ends when nobody plays

    // From map to map (MapMoves.cpp).

    void Request_Move_FieldMap(const MAPEVENT& mapEvent);
    void Request_Move_FieldPortal(const MAPEVENT& mapEvent); // within the map

    // What the player is shown on entering (EntryWindows.cpp).

    int curEventClientVer = NoBanners, curEventServerVer = -1;
    static constexpr int NoBanners = -987654321;
    bool IsBannerRefreshRequired() const { return curEventClientVer != curEventServerVer; }

    bool firstUI_flag = false; // the windows of the first entry are still to come
    int16_t rhf = 0;           // the hair (10000 and up) or face (20000 and up) that chance gave
    void OpenFirstEnterUI();
    void OpenAttendanceEnterUI();
    void OpenRandomItemPopup();

    void Listen(NetworkManager& network); // and to scenes and maps; the connection calls it when the client starts
    void OnWake() override;
    void OnFrame() override;

private:
    void OnLogout(); // nobody plays any more; a reconnect is none, though it passes the title's scene
    void onStartSceneChange(const GameScene* scene);
    void onStartMapChange();
    void onCompletedMapChange();
    Routine DayResetTimer();
    void RunTimerJob();

    static std::array<IResetter, 2> Resetters();
    std::array<IResetter, 2> reseterList = Resetters();
    Routine _dayResetTimer;
    float timer = 3;
    std::vector<CharacterTimerJob> timerJobList; // the earliest first
};

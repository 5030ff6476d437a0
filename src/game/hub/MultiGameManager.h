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

/// The connection to the shared field: sends the player's actions to the server, and receives those of others. Other
/// code usually includes only the header it needs: Channel.h, FieldEvents.h or a base class. Push handlers register
/// themselves (FieldPush.h).
class MultiGameManager : public SingletonGameObject<MultiGameManager>,
                         public FieldEvents,
                         public OtherPlayers,
                         public MonsterRelays,
                         public AttackMessages,
                         public FightResults {
public:
    using Action = std::function<void()>;

    // The current room, and the next map (Channel.h).

    ChannelInfo channelInfo;
    RequestMapData requestMapData;
    void ProcessStartGame(); // call after the room's contents have arrived
    void Reset() { channelInfo = {}; }

    struct PlayerRecentData {
        static void Init(); // restores the hero's health, for a new stage
    } playerRecentData;

    // End of the day, and timed jobs (ServerClock.cpp). For the server's time see ground/core/time/ServerTime.h.

    // real times of the request for the account's data, and of the reply
    double ServerTimeReqTime = 0, ServerTimeResTime = 0;

    void StartDayResetTimer();
    void HotTimeReset();
    void ResetAccountData();

    /// A daily reset that the server announces. If the announcement doesn't come, the client does the reset itself.
    struct IResetter {
        enum class Type : int { DailyMission = 0, MultiDungeon = 1 };
        float ResetTime; // how many minutes to wait for the server's announcement
        void (*OnDoReset)();
        bool NeedTimerReset = false;
        DateTime NextResetTime;
        void SetNeedReset(bool value);
        void DoReset();
    };
    IResetter& Resetter(IResetter::Type type) { return reseterList[static_cast<size_t>(type)]; }

    bool doDataMonitoring = false; // true after joining; then at most one job runs every three seconds
    void AddCharacterTimerJob(CharacterTimerJob job);
    void RemoveCharacterTimerJob(const std::string& key);

    // Joining (Join.cpp, JoinReply.cpp, UserInfo.cpp).

    void onResponseUserInfo(bool isSuccess, const Record& reply, const ResultCode* resultCode);
    void SendJoinGameMap(const DCharSimpleInfo& charSimpleInfo);
    void OnSendJoinGameMap(bool isSuccess, const Record& reply, const DCharSimpleInfo& charSimpleInfo);
    void SendReJoinGameMap();
    void SendJoinGameMap_ServerChange(bool skipFieldMapInfo);
    void OnSendRejoinGameMap(const Record& reply);
    Routine dungeonInfoRequestingRoutine; // requests the data of solo dungeons after a join; ends on logout

    // Changing maps (MapMoves.cpp).

    void Request_Move_FieldMap(const MAPEVENT& mapEvent);
    void Request_Move_FieldPortal(const MAPEVENT& mapEvent); // takes the hero to another place on the same map

    // Windows shown on entering (EntryWindows.cpp).

    int curEventClientVer = NoBanners, curEventServerVer = -1;
    static constexpr int NoBanners = -987654321;
    bool IsBannerRefreshRequired() const { return curEventClientVer != curEventServerVer; }

    bool firstUI_flag = false; // the windows for the first entry haven't been shown yet
    // a hair (from 10000) or face (from 20000) that was drawn at random, and not yet accepted or refused
    int16_t rhf = 0;
    void OpenFirstEnterUI();
    void OpenAttendanceEnterUI();
    void OpenRandomItemPopup();

    void Listen(NetworkManager& network); // also follows scene and map changes; called when the client starts
    void OnWake() override;
    void OnFrame() override;

private:
    // called when the player logs out, but not on a reconnect, which also goes through the title screen
    void OnLogout();
    void onStartSceneChange(const GameScene* scene);
    void onStartMapChange();
    void onCompletedMapChange();
    Routine DayResetTimer();
    void RunTimerJob();

    static std::array<IResetter, 2> Resetters();
    std::array<IResetter, 2> reseterList = Resetters();
    Routine _dayResetTimer;
    float timer = 3;
    std::vector<CharacterTimerJob> timerJobList; // sorted by time, earliest first
};

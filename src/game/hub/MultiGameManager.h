#pragma once
#include "engine/Routine.h"
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/core/time/CharacterTimerJob.h"

#include <array>
#include <map>
#include <memory>

class ByteArray;
class GSArray;
class GSObject;
class MonsterAI;
class NetworkManager;
class PlayerCharacterInit;
class UserCharacterData;
enum class eLocalGameType : int;
struct AuraPacketData;
struct DamagePacketData;
struct CheckHitData;
struct DCharMultiInfo;
struct DCharSimpleInfo;
struct GameScene;
struct MAPDATA;
struct MAPEVENT;
struct MonsterSkillGameData;
struct ResultCode;

/// The hub of the shared field: what the own player does goes to the server through it, and what others do comes back.
/// Each theme has its own file; the handlers of pushes register themselves (FieldPush.h).
class MultiGameManager : public SingletonGameObject<MultiGameManager> {
public:
    using Action = std::function<void()>;

    // The room, and the way into the next (MultiGameManager.cpp).

    /// The server's room of the current map, and the guard that allows one request for another map at a time.
    struct ChannelInfo {
        struct ChannelData {
            int RoomID = -1, ChannelID = -1, SeedNum = 0;
        };
        bool isWaitingResponse = false;
        bool isWaitingMapLoad = false; // replies are parked meanwhile
        int roomID = -1, channelID = -1, seedNum = 0;
        ChannelData previousChannelData; // for a request that fails
        double setUpTime = 0;            // the real time of the last response,
        double startedTime = 0;          // and the room's age then, in seconds

        /// Before every request for another map. False: one is under way, so send nothing.
        bool OnRequest();
        /// `upTime` is the room's age in milliseconds.
        void OnResponse(bool isSuccess, double upTime = 0);
        void OnRefused(); // the player stays here. Nothing, if no request is under way
        void SetInfo(int room, int channel, int seed) {
            roomID = room;
            channelID = channel;
            seedNum = seed;
        }
        void StartMapLoad() { isWaitingMapLoad = true; }
        void OnMapLoadComplete();

        double realTimeSinceEnter() const;
        double realTimeSinceStartup() const { return startedTime + realTimeSinceEnter(); } // alike for all in the room
    };
    ChannelInfo channelInfo;

    /// Where the next map starts. Positions are map pixels.
    struct RequestMapData {
        RequestMapData() = default;
        explicit RequestMapData(const MAPDATA& map, Routine waitTask = {}); // at its base point
        RequestMapData(int mapIndex, int mapID, int mapX, int mapY, Routine waitTask = {});

        const MAPDATA* mapData = nullptr; // null for an unknown map
        Routine waitTask;                 // an effect that plays before the change
        int mapIndex = 0, mapID = 0, mapX = 0, mapY = 0;

        void StartGame() const;
        Vector2 mapPos() const { return {static_cast<float>(mapX), static_cast<float>(mapY)}; }
        int GetMapIndex() const { return mapIndex; }
        bool isPvpMap() const;
    };
    RequestMapData requestMapData;
    void ProcessStartGame(); // once the room's contents have come
    void Reset() { channelInfo = {}; }

    struct PlayerRecentData {
        static void Init(); // the own character's health, for a new stage
    } playerRecentData;

    // The day's end, timed jobs (ServerClock.cpp). What the server's clock shows: ground/core/time/ServerTime.h.

    float ServerTimeReqTime = 0, ServerTimeResTime = 0; // real time of asking for the account's data, and of the reply

    Signal<> OnResetHotTime;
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
    Signal<> OnCurrCharDataLoaded;
    Routine dungeonInfoRequestingRoutine; // of the solo ones, after a join; it ends when nobody plays

    // From map to map (MapMoves.cpp).

    void Request_Move_FieldMap(const MAPEVENT& mapEvent);
    void Request_Move_FieldPortal(const MAPEVENT& mapEvent); // within the map
    Signal<> OnPlayerExit;                                   // the own character leaves its map
    Signal<> OnDungeonStart, OnDungeonClear;                 // a party's: play starts, and the result is there

    // Other players (OtherPlayers.cpp).

    using OnCharDataLoad = std::function<void(const Record& record, const std::shared_ptr<UserCharacterData>& data)>;
    /// Brings another character into the field; null for a record without a look.
    std::shared_ptr<UserCharacterData> ProcessCharInfoPacket(const Record& record, bool asyncOperation,
                                                             float delayedTime, const OnCharDataLoad& onLoad = {});
    void ProcessCharInfoPackets(const GSArray& records, bool asyncOperation, float delayedTime,
                                const OnCharDataLoad& onLoad = {});
    static DCharMultiInfo CreateCharMultiInfo(const GSObject& appearance);
    std::shared_ptr<UserCharacterData> GetUCDFromUserPacket(const GSObject& record) const; // registered nowhere
    void RemoveExitUser(int cid);
    /// A level gained, if `obj` tells of one; else `addExp` for the own character.
    void ProcessCharLevelUpPacket(const Record& obj, int addExp, int cid, bool OtherPlayersOnly, bool showTokenDrop);
    Signal<int> OnOtherPlayerEnter, OnOtherPlayerExit; // with the cid

    // Monsters (game/field/fight/MonsterRelays.cpp). A client speaks only for the own character.

    void SendAttackPlayerDamage(const MonsterAI& monAI, Ref<PlayerCharacterInit> victim, int skillID);
    void Request_BroadCast_AI_Target(const MonsterAI& monAI); // of one that the server runs
    void Request_BroadCast_Normal_Target(const MonsterAI& monAI, Ref<PlayerCharacterInit> target);
    void Send_BroadCast_AI_GiveUp(const MonsterAI& monAI);
    void Send_Cast_Monster_Skill(int monsterKey, bool aggroIsPlayerMine, const MonsterSkillGameData& skill);
    void OnMonsterSendAIData(const GSObject& data, float delayedTime);

    // What the player is shown on entering (EntryWindows.cpp).

    int curEventClientVer = NoBanners, curEventServerVer = -1;
    static constexpr int NoBanners = -987654321;
    bool IsBannerRefreshRequired() const { return curEventClientVer != curEventServerVer; }

    bool firstUI_flag = false; // the windows of the first entry are still to come
    int16_t rhf = 0;           // the hair (10000 and up) or face (20000 and up) that chance gave
    void OpenFirstEnterUI();
    void OpenAttendanceEnterUI();
    void OpenRandomItemPopup();

    // Fighting.

    void SendAttack(const CheckHitData& data);
    void RequestEllySkill(int nSkill_Id);
    void RequestAuraSkill_Toggle(int nSkill_Id, int skillGroup); // nothing while the last request is unanswered
    void RequestAuraSkill_On(int nSkill_Id);
    void RequestAuraSkill_Off() { RequestAuraSkill_On(0); }
    void SendChargeDot(int attackIndex, std::shared_ptr<ByteArray> clientInfo);
    void SendChargeStart();
    void SendChargeStop();
    void SendCastSkillAttack(int skillID, int petNum, Vector3 position, int facingDirection, Vector2 finalPosition);
    void SendJobCastSkillAttack(int skillID, int nNum, Vector3 position, int facingDirection, Vector2 finalPosition);
    void SendChargeCastSkillAttack(int skillID, Vector3 position, int facingDirection, Vector2 finalPosition);

    // What comes of it (game/field/fight/AttackResults.cpp, DamagePackets.cpp, BuffPackets.cpp, MonsterDeaths.cpp).

    void OnReceiveSkillCoolTimeData(const GSObject& character); // of a join's reply,
    void OnReceiveAuraPacketData(const Record& reply);          // as this
    void ProcessAuraOn(const AuraPacketData& aura);
    void ProcessAuraOff(const AuraPacketData& aura);

    static void OnPlayerMonsterDamage(const DamagePacketData& result); // lands now
    /// The result of a monster's attack: it lands with the blow.
    void OnMonsterDamagePacketReceieved(int monsterKey, int skillID, const DamagePacketData& result);

    void ProcessBuffPacket(ByteArray& buffs, float delayedTime); // seconds for which the message was parked
    // The timer that works the stats out anew when an option of a worn item ends.
    void AddUpdateStat_ByTimeLimitOption();
    void RemoveUpdateStat_ByTimeLimitOption();

    /// Rewards wait here, by key, until their monster is seen to die.
    PerHero<std::map<int, Record>> monsterDeathPacketList;
    void Process_MonsterDeathInfo(const Record& record);
    void Process_MonsterDeathInfo(int monsterKey);    // grants the one that waits, if any
    void ClearMonsterDeathInfo();                     // grants all
    Signal<> OnPlayerItemAchieve, OnPlayerPetAchieve; // from a monster

    // Potions and revival (game/field/fight/ItemUse.cpp). An item is used by its ItemConsumer.

    void Send_Player_ConsumeHpItem();
    Signal<> OnTownHeal;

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

#pragma once
#include "engine/Signal.h"
#include "engine/net/GSObject.h"
#include "features/dungeon/party/DungeonCreateData.h"
#include "features/dungeon/party/DungeonMember.h"
#include "game/hub/GameScene_Base.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/PerHero.h"

#include <array>
#include <optional>

class DungeonWaitingRoomUI;
class Party;
struct MAPDATA;
struct Protocol;
struct ResultCode;

/// A party dungeon: from the waiting room through the stages to the rewards, and back to the room. The server is in
/// control: it sends who is in the room, when to load a stage, and the results.
class GameScene_PlayDungeon : public GameScene_Base {
public:
    NAMED_MEMBER_ENUM(eDungeonState, int, INIT, PROCESS_ALLCHARINFO, WAITING_ROOM, REQUEST_GAME_START, LOADING_START,
                      LOADING_AllUserComplete, LOADING_WaitingOtherUser, LOADING_DelayedComplete, LOADING_ERROR,
                      STAGE_PLAYING, STAGE_COMPLETE, DUNGEON_COMPLETE, SHOWING_RESULT)

    static Ref<GameScene_PlayDungeon> Current(); // null in other scenes

    /// Independent of the scene, since it is set before entering a dungeon.
    inline static PerHero<DungeonCreateData> dungeonCreateData;

    eDungeonState curState() const { return CurState; }
    bool isPlayingDungeon() const { return CurState > eDungeonState::WAITING_ROOM; }
    bool IsCropDungeon() const override { return dungeonCreateData->IsCropDungeon(); }
    bool isMultiDungeon() const { return dungeonCreateData->Is(DungeonData::Type::MultiDungeon); }
    const DungeonData* CurDungeonData = nullptr;        // the loaded stage
    std::vector<std::string_view> stateQueue;           // history of all states
    double dungeonStartTime = 0, dungeonFinishTime = 0; // in real time

    void InitDungeon();
    void OnResult_DungeonMap_AllCharInfo(bool isSuccess, const Record& reply, const ResultCode* code);
    void Request_StartMultiDungeon();
    int GetPotionLimit() override { return dungeonCreateData->potionLimit; }
    bool AllowPotionRecharge() override { return false; }
    UsablePotionCountUI PotionDisplay() const override;
    void OnDestroy() override;

    // Room (DungeonRoom.cpp).

    using Member = DungeonMember;
    std::array<Member, 8> dungeonMemberArr;
    Signal<> OnChangeDungeonMember;
    Ref<DungeonWaitingRoomUI> waitingRoomUI;

    const Member* FindDungeonMemberByCID(int cid) const; // null if there is no such member; cid 0 finds an empty place
    const Member* FindDungeonLeader() const;
    bool IsLeader() const; // whether the player's hero is the leader
    bool IsAllMemberReady() const;
    bool IsFullParty() const;

    static constexpr int WaitingForAllText = 260197;
    /// Tells players who have loaded the stage whom they are waiting for.
    std::string WaitingText() const;

    void Request_ChangePublicRoom();
    void Request_InviteFriend(int cid, int uid, uint8_t slot);
    void Request_InviteCancel(int cid);
    void Request_InviteCancelAll();

    // Stages and the end of the run (DungeonStages.cpp).

    DungeonRewards rewardMemberList;
    // cards that members have chosen since the end of the run, maybe before this player's cards were shown
    std::vector<DungeonPick> picks;
    void Request_MoveToNextStage();
    void LeaveThrough(const MAPEVENT&) override { Request_MoveToNextStage(); }
    void MoveNextDungeon(); // walks to the portal
    bool MoveOn() override;
    void OnBossFinaleEnd() override; // allows the result to be shown
    void GoToDungeonRoom();

    // Leaving (DungeonEntry.cpp).

    // moveToField: whether to take the player to the field; if false, the caller chooses the destination
    void Request_ExitMultiDungeon(bool moveToField);
    /// Processes a message that the run depends on. If that fails, leaves the dungeon, or else the player would wait
    /// forever.
    void OrLeave(const std::function<void()>& read);
    void ExitPlayingMapEvent() override;
    void Leave() override { ExitPlayingMapEvent(); }
    bool AskToLeave() override;

private:
    void SetState(eDungeonState state);
    using Handler = void (GameScene_PlayDungeon::*)(bool isSuccess, const Record& reply, const ResultCode* code);
    void Listen();
    void ListenOrLeave(const Protocol* command, Handler handler);
    void OnCompletedMapChange();
    void OnStartGame();
    bool CheckAutoExcutalbe(bool questOnly);
    void LeaveToField(); // used when the run can't continue

    void OnResult_LoadingStage_Start(bool isSuccess, const Record& reply, const ResultCode* code);
    void LoadStage(const MAPDATA& map, const Record& reply);
    void StayOnMap(const MAPDATA& map);
    void Send_LoadingStage_Complete();
    void OnRequest_LoadingStage_Complete(bool isSuccess, const Record& reply, const ResultCode* code);
    void WaitForOthers(std::vector<int> cids);
    void StopWaiting();
    void Resend_LoadingStage_Complete();
    void Stop_LoadingWaitRoutine();
    Routine ResendLater();
    void StartDungeonPlay();
    void BeginRun();

    void SetDungeonMembers(const std::vector<int>& slots, int leaderIndex);
    void SetDungeonMember(Member::eSlotType type, int index, int cid);
    void SetDungeonLeader(int index);
    void RemoveDungeonMember(int cid);
    void CreatePartyMember();
    void AddPartyMember(int cid);
    void DestroyParty();
    void ShowParty(const std::shared_ptr<Party>& shown) const; // null: as in the field
    void RefreshRoom();
    void OnResult_OtherPlayer_Enter(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnResult_OtherPlayer_Exit(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnResult_ChangePublicRoom(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnResult_InviteFriend(bool isSuccess, const Record& reply, const ResultCode* code);
    void RefuseInvitation(int reason);
    void OnInvitationOver(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnResultReadyClientInfo(bool isSuccess, const Record& reply, const ResultCode* code);

    void HandleOnCreatePortalsCompleted();
    void OnResult_DungeonRoom_ChangeStage(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnResult_DungeonRoom_EndStage(bool isSuccess, const Record& reply, const ResultCode* code);
    void OnPick(bool isSuccess, const Record& reply, const ResultCode* code);
    void TakeResult(const Record& row);
    void TakeOwnResult(const Record& row);
    void Process_ResultPacket();

    void ExitMultiDungeon();

    eDungeonState CurState = eDungeonState::INIT;
    bool isReceiveResultPacket = false, isReadyProcessResult = false; // the result is shown when both are true
    bool isReceiveExitPacket = false;
    bool isQuest = false;                 // whether auto play must be on, for the main quest
    std::vector<int> late;                // cids of players who are still loading, if known
    std::optional<double> calledBackInto; // set after a reconnect: when the run started, in real time
    Routine loadingWait_Routine;
    std::shared_ptr<Party> party; // the room's members, for the party sidebar
};

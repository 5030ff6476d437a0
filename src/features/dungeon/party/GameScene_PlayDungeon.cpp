#include "features/dungeon/party/GameScene_PlayDungeon.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/party/DungeonUI.h"
#include "features/dungeon/party/DungeonWaitingRoomUI.h"
#include "features/dungeon/party/MultiDungeonUI.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/chat/ChattingUI.h"
#include "game/director/BattleDisplay.h"
#include "game/events/AchieveDataManager.h"
#include "game/hub/Channel.h"
#include "game/hub/FieldEvents.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterEffect.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/quest/tracker/QuestTrackerSetting.h"
#include "game/travel/CommonUtilScene.h"
#include "game/travel/PortalManager.h"
#include "game/travel/WayOut.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SpecialMusic.h"
#include "user/character/OwnData.h"
#include "user/saved/PlayerPrefsManager.h"
#include "user/services/InAppTracker.h"

COMPONENT(GameScene_PlayDungeon);

static constexpr float ResendSeconds = 30;

static void LetAllMove(bool can) { CharacterManager::Instance()->SetCanControlAllCharacter(can); }
static void ShowLoading(bool on) { OrvaneUIManager::Instance()->TurnOnPartyLoadingUI(on); }
static void ShowWaiting(const std::string& text) {
    if (const auto display = BattleFieldUI::Instance()->multiDungeonUI) display->ShowWaiting(text);
}

const DungeonData* DungeonCreateData::GetCurStageData() const {
    return DungeonDataManager::Instance()->GetDungeonInfoDataByID(curStageID);
}
const DungeonData* DungeonCreateData::GetNextStageData() const {
    return DungeonDataManager::Instance()->GetDungeonInfoDataByID(nextStageID);
}

Ref<GameScene_PlayDungeon> GameScene_PlayDungeon::Current() {
    return As<GameScene_PlayDungeon>(GameSceneManager::Instance()->GameScene_Base);
}

UsablePotionCountUI GameScene_PlayDungeon::PotionDisplay() const { return MultiDungeonUI::PotionsOfField(); }

void GameScene_PlayDungeon::SetState(eDungeonState state) {
    CurState = state;
    stateQueue.push_back(EnumName(state));
}

void GameScene_PlayDungeon::InitDungeon() {
    SetState(eDungeonState::INIT);
    GameSceneManager::Instance()->isPlayingMapEvent = false;
    isReceiveResultPacket = isReceiveExitPacket = false;
    Listen();
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    MonsterSpawnManager::Instance()->ForgetMonsterSyncData();
    GameSettingsManager::Instance()->ClearMapData();
    if (OwnCharacter()) OwnCharacter()->playerHealth->ResetStatus(-1, 0, 0);
}

void GameScene_PlayDungeon::OrLeave(const std::function<void()>& read) try { read(); } catch (...) {
    PlatformLog::CurrentException("a party dungeon's message");
    OwnChannel().isWaitingMapLoad = false;
    LeaveToField();
}

void GameScene_PlayDungeon::LeaveToField() {
    WayOut::NeedsNoConsent();
    Request_ExitMultiDungeon(true);
}

void GameScene_PlayDungeon::ListenOrLeave(const Protocol* command, Handler handler) {
    command->AddEvent(this, [this, handler](bool isSuccess, const Record& reply, const ResultCode* code) {
        OrLeave([&] { (this->*handler)(isSuccess, reply, code); });
    });
}

// These handlers are removed together with the scene.
void GameScene_PlayDungeon::Listen() {
    using This = GameScene_PlayDungeon;
    ListenOrLeave(Protocol::RESULT_DUNGEONMAP_ALL_CHARINFO, &This::OnResult_DungeonMap_AllCharInfo);
    ListenOrLeave(Protocol::RESULT_DUNGEON_LOAD, &This::OnResult_LoadingStage_Start);
    ListenOrLeave(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, &This::OnRequest_LoadingStage_Complete);
    ListenOrLeave(Protocol::RESULT_DUNGEONROOM_CHANGESTAGE, &This::OnResult_DungeonRoom_ChangeStage);
    ListenOrLeave(Protocol::RESULT_DUNGEONROOM_ENDSTAGE, &This::OnResult_DungeonRoom_EndStage);
    Protocol::RESULT_ENTER_DUNGEONMAP->AddEvent(this, &This::OnResult_OtherPlayer_Enter);
    Protocol::RESULT_EXIT_DUNGEONMAP->AddEvent(this, &This::OnResult_OtherPlayer_Exit);
    Protocol::REQUEST_CHANGE_PUBLIC_DUNGEON->AddEvent(this, &This::OnResult_ChangePublicRoom);
    Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->AddEvent(this, &This::OnResult_InviteFriend);
    Protocol::RESULT_DUNGEON_INVITE_REJECT->AddEvent(this, &This::OnInvitationOver);
    Protocol::REQUEST_DUNGEON_FRIEND_CANCEL->AddEvent(this, &This::OnInvitationOver);
    Protocol::DUNGEON_READY_CLIENT->AddEvent(this, &This::OnResultReadyClientInfo);
    Protocol::REQUEST_CHOICE_DUNGEON_REWARD->AddEvent(this, &This::OnPick);
    PortalManager::Instance()->OnCreateCompleted.Add(this, &This::HandleOnCreatePortalsCompleted);
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &This::OnCompletedMapChange);
    GameSettingsManager::Instance()->OnStartGame.Add(this, &This::OnStartGame);
}

void GameScene_PlayDungeon::OnDestroy() {
    Stop_LoadingWaitRoutine();
    if (const auto monsters = MonsterSpawnManager::Instance()) monsters->ClearMonsters();
    if (const auto portals = PortalManager::Instance()) portals->Clear();
    if (CharacterManager::Instance()) LetAllMove(true);
    if (const auto windows = OrvaneUIManager::Instance()) windows->CloseAllUI();
    const auto hud = BattleFieldUI::Instance();
    if (hud && hud->isBFUIValid && hud->multiDungeonUI) hud->multiDungeonUI->Clear();
}

// Entering the room.

void GameScene_PlayDungeon::OnResult_DungeonMap_AllCharInfo(bool isSuccess, const Record& reply, const ResultCode*) {
    const MAPDATA* map = isSuccess ? MapDataManager::Instance()->GetMAPDataByMapIndex(reply->GetInt("7")) : nullptr;
    if (!map) {
        OwnChannel().OnRefused();
        return LeaveToField();
    }
    const RecordReader read("room", *reply);
    const std::vector<int> slots = reply->GetIntArray("8");
    const int leader = read.Get<int>("3");
    OwnChannel().StartMapLoad();
    SetState(eDungeonState::PROCESS_ALLCHARINFO);
    CommonUtil::ProcessChannelInfo(reply);
    CommonUtil::ProcessAllCharacterInfo(reply);
    dungeonCreateData->isPublicRoom = read.Get<bool>("9");
    const int64_t underWay = read.Or("b", int64_t{-1}); // milliseconds since the start of the run
    if (underWay >= 0) calledBackInto = Clock::RealTime() - static_cast<double>(underWay) / 1000;
    SetDungeonMembers(slots, leader);
    NextMap() = RequestMapData(*map);
    NextMap().StartGame();
    CreatePartyMember();
}

void GameScene_PlayDungeon::OnCompletedMapChange() {
    LetAllMove(false);
    const auto type =
        IsCropDungeon() ? UIControlType::WINDOW_CROP_DUNGEON_WAITING_ROOM : UIControlType::WINDOW_DUNGEON_WAITING_ROOM;
    if (OrvaneUIManager::FindUIControlByUIView(type) && waitingRoomUI) {
        waitingRoomUI->DoRefreshUI();
    } else {
        CheckAutoExcutalbe(true);
        SetState(eDungeonState::WAITING_ROOM);
        waitingRoomUI =
            As<DungeonWaitingRoomUI>(OrvaneUIManager::OpenUIControl(std::make_shared<Window_DungeonWaitRoom_Default>(
                *dungeonCreateData->createData, dungeonCreateData->isPublicRoom, IsCropDungeon())));
        if (waitingRoomUI) waitingRoomUI->SetAutoButtonUI(isQuest);
        ShowLoading(false);
        Protocol::DUNGEON_READY_CLIENT->Send();
    }
    CurDungeonData = dungeonCreateData->GetCurStageData();
    // in the last stage, everyone can move after the boss's entrance scene
    if (CurDungeonData && CurDungeonData->next_dungeon_id != 0) LetAllMove(true);
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (const auto display = BattleFieldUI::Instance()->multiDungeonUI) display->Init(map->MapIndex);
}

bool GameScene_PlayDungeon::CheckAutoExcutalbe(bool questOnly) {
    if (!questOnly && PlayerPrefsManager::MultiDungeonStateAuto()) return true;
    const auto* setting =
        static_cast<const QuestTrackerSetting*>(OrvaneUIManager::GetUISetting(QuestTrackerSetting::Kind));
    isQuest =
        setting && setting->QuestAutoExcute.isAutoExcuteMultiDungeonQuest && QuestCommands::IsForMultiDungeonQuest();
    if (isQuest) PlayerPrefsManager::SetMultiDungeonStateAuto(true);
    return isQuest;
}

void GameScene_PlayDungeon::Request_StartMultiDungeon() {
    isReceiveResultPacket = isReceiveExitPacket = isReadyProcessResult = false;
    GameSceneManager::Instance()->isPlayingMapEvent = false;
    Request_InviteCancelAll();
    SetState(eDungeonState::REQUEST_GAME_START);
    Protocol::REQUEST_START_MULTI_DUNGEON->Send();
    RefreshRoom();
}

// Loading a stage.

void GameScene_PlayDungeon::OnResult_LoadingStage_Start(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return LeaveToField();
    dungeonCreateData->nextStagePortal = nullptr;
    SetState(eDungeonState::LOADING_START);
    ShowLoading(true);

    const DungeonData* next = dungeonCreateData->GetNextStageData();
    const MAPDATA* map = next ? MapDataManager::Instance()->GetMAPDataByMapIndex(next->map_index) : nullptr;
    if (!map || !GameSettingsManager::Instance()->CurCurMapData()) return LeaveToField();
    OwnChannel().StartMapLoad();
    LoadStage(*map, reply);
    if (dungeonCreateData->ForMultiDungeonQuest)
        InAppTracker::QuestDeathDragonEnterDungeon(QuestCommands::MainQuestID());
}

void GameScene_PlayDungeon::LoadStage(const MAPDATA& map, const Record& reply) {
    NextMap() = RequestMapData(map);
    for (const Member& member : dungeonMemberArr) {
        const int x = Member::StartX(map.BaseX, member.Index);
        const auto hero =
            member.IsPlayer() ? CharacterManager::Instance()->GetPlayerCharacterInit(member.CID) : nullptr;
        if (hero && hero->IsPlayer()) NextMap().mapX = x;
        else if (hero && hero->userCharacterData)
            hero->userCharacterData->SetPositionMapXY(x, map.BaseY, 0, map.Map_Link, map.MapIndex);
    }
    dungeonCreateData->curStageID = dungeonCreateData->nextStageID;
    if (reply->ContainsKey("z"))
        MonsterSpawnManager::Instance()->SetMonsterSyncData(*reply->GetByteArray("z"), eMonsterSyncDataType::Dungeon);
    if (&map == GameSettingsManager::Instance()->CurCurMapData()) StayOnMap(map);
    else NextMap().StartGame();
}

void GameScene_PlayDungeon::StayOnMap(const MAPDATA& map) {
    const auto characters = CharacterManager::Instance();
    OwnChannel().OnMapLoadComplete();
    characters->SetMyCharacterPosition(map.MapIndex, NextMap().mapX, map.BaseY, 0, map.Map_Link);
    characters->SetActiveAllCharacter(true);
    characters->SetActiveMyCharacter(true);
    OnCompletedMapChange();
    const auto monsters = MonsterSpawnManager::Instance();
    if (!monsters->IsInitLoadedMonster) monsters->StartSpawn(map, SpawnType::DUNGEON, false);
    Send_LoadingStage_Complete();
}

void GameScene_PlayDungeon::OnStartGame() {
    if (isPlayingDungeon()) Send_LoadingStage_Complete();
}

void GameScene_PlayDungeon::Send_LoadingStage_Complete() {
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData())
        Protocol::REQUEST_DUNGEON_LOAD_COMPLETE->Send(Keys({{"1", map->MapIndex}}));
}

void GameScene_PlayDungeon::OnRequest_LoadingStage_Complete(bool isSuccess, const Record& reply,
                                                            const ResultCode* code) {
    constexpr int othersStillLoad = -2, allHaveLoaded = 0, notStartedText = 926223;
    if (CurState == eDungeonState::STAGE_PLAYING) return;
    if (!isSuccess && code != ResultCode::OTHER_LOAD_WAIT) return;
    const int answer = isSuccess ? allHaveLoaded : reply->GetInt("1");
    if (answer == allHaveLoaded) {
        SetState(isSuccess ? eDungeonState::LOADING_AllUserComplete : eDungeonState::LOADING_DelayedComplete);
        if (waitingRoomUI) waitingRoomUI->HideUI();
        StartDungeonPlay();
    } else if (answer == othersStillLoad) {
        WaitForOthers(reply->ContainsKey("2") ? reply->GetIntArray("2") : std::vector<int>());
    } else {
        SetState(eDungeonState::LOADING_ERROR);
        StopWaiting();
        OrvaneUIManager::YesPopup(
            Format(cText::GetText(notStartedText), Format("{0}, {1}", code->Key, cText::GetText(code->msgID()))),
            Bound(this, [this] { LeaveToField(); }), UIPriorType::system);
    }
}

/// Meanwhile the player can look around and leave, but not move.
void GameScene_PlayDungeon::WaitForOthers(std::vector<int> cids) {
    late = std::move(cids);
    SetState(eDungeonState::LOADING_WaitingOtherUser);
    ShowLoading(false);
    LetAllMove(false);
    ShowWaiting(WaitingText());
    RefreshRoom();
    Resend_LoadingStage_Complete();
}

void GameScene_PlayDungeon::StopWaiting() {
    Stop_LoadingWaitRoutine();
    ShowLoading(false);
    ShowWaiting("");
}

void GameScene_PlayDungeon::Resend_LoadingStage_Complete() {
    Stop_LoadingWaitRoutine();
    loadingWait_Routine = ResendLater();
    StartRoutine(loadingWait_Routine);
}

void GameScene_PlayDungeon::Stop_LoadingWaitRoutine() {
    if (loadingWait_Routine) StopRoutine(std::exchange(loadingWait_Routine, nullptr));
}

Routine GameScene_PlayDungeon::ResendLater() {
    co_yield Yield{Yield::Until::Seconds, ResendSeconds};
    loadingWait_Routine = nullptr;
    Send_LoadingStage_Complete();
}

// Playing a stage.

void GameScene_PlayDungeon::StartDungeonPlay() {
    const auto hud = BattleFieldUI::Instance();
    if (hud->questUI) hud->questUI->InitContinueQuest();
    SetState(eDungeonState::STAGE_PLAYING);
    StopWaiting();
    if (hud->m_dungeonUI) hud->m_dungeonUI->SetActive(true);
    for (Member& member : dungeonMemberArr) member.isReady = false;

    const DungeonData* stage = dungeonCreateData->GetCurStageData();
    if (!stage) return LeaveToField();
    const auto bosses = MonsterSpawnManager::Instance()->GetMonsterAIList(MonsterAIType::DUNGEON_BOSS);
    const bool isFirst = stage->isStartStageData(), isLast = stage->next_dungeon_id == 0;
    // after the boss's entrance scene, everyone can move
    if (!isFirst && isLast && !bosses.empty()) bosses.front()->monsterEffect->PlaySpawnCameraEffect();
    else LetAllMove(true);
    if (!calledBackInto && isFirst && !IsCropDungeon())
        AchieveDataManager::Instance()->EnterEventCheck(AchieveDataManager::ENTER::DUNGEON, -1);
    if (isFirst || dungeonStartTime == 0) BeginRun(); // a player who reconnects may enter at any stage
    if (CheckAutoExcutalbe(false) && OwnCharacter()) OwnCharacter()->playerAI->StartAutoFight(AutoPlay::AnyMonster);
}

void GameScene_PlayDungeon::BeginRun() {
    dungeonStartTime = std::exchange(calledBackInto, {}).value_or(Clock::RealTime());
    BattleDisplay::Instance()->bd_OnScreenAlert.Play(BattleDisplay::eScreenAlertType::DUNGEON_ENTER);
    InField().OnDungeonStart();
    SpecialMusic::Stop(E_SOUND_PLAY_CONDITION::BGM_DUNGEON_WAITING_ROOM);
    if (const auto chat = BattleFieldUI::Instance()->m_ChattingUI) chat->SetZ(2);
}

#include "features/dungeon/local/GameScene_PlayLocal.h"

#include "engine/SeenTime.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "features/dungeon/local/stages/EventPortalDungeonResultUI.h"
#include "features/dungeon/party/DungeonUI.h"
#include "features/dungeon/party/MultiDungeonUI.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(GameScene_PlayLocal);

static constexpr int CountdownSeconds = 3;

static BattleDisplay& Display() { return *BattleDisplay::Instance(); }
static void ShowDungeonBar(bool show) {
    const auto hud = BattleFieldUI::Instance();
    if (hud && hud->m_dungeonUI) hud->m_dungeonUI->SetActive(show);
}

Ref<GameScene_PlayLocal> GameScene_PlayLocal::Current() {
    return As<GameScene_PlayLocal>(GameSceneManager::Instance()->GameScene_Base);
}

int GameScene_PlayLocal::TowerFloor() const {
    const bool isTower = sceneData.localGameType == eLocalGameType::INFINITE_TOWER;
    return isTower ? sceneData.stageData->GetMonsterTowerFloor() : 0;
}

int GameScene_PlayLocal::PlayLocalData::floorSeq() const { return stageData ? stageData->floor_seq : 0; }
float GameScene_PlayLocal::PlayLocalData::floorTime() const {
    return stageData ? static_cast<float>(stageData->floor_settime) : 0;
}

int GameScene_PlayLocal::GetPotionLimit() { return sceneData.stageData ? sceneData.stageData->limit_potion : 0; }
UsablePotionCountUI GameScene_PlayLocal::PotionDisplay() const { return MultiDungeonUI::PotionsOfField(); }

void GameScene_PlayLocal::ApplyDamage(CheckHitData& data) {
    const bool isHere = !!OwnCharacter(); // a lost connection can remove the hero during an attack
    if (!isDungeonFinished && isHere) GameScene_Base::ApplyDamage(data);
}

bool GameScene_PlayLocal::AskToLeave() {
    if (!isDungeonFinished) DungeonCommands::AskToLeave(UIPriorType::system);
    return true;
}

void GameScene_PlayLocal::OnWake() {
    GameScene_Base::OnWake();
    Listen();
}

void GameScene_PlayLocal::Listen() {
    const auto world = GameSettingsManager::Instance();
    world->OnCompletedMapChange.Add(this, &GameScene_PlayLocal::OnCompleteStageLoad);
    world->OnStartGame.Add(this, [] {
        if (const auto own = OwnCharacter()) own->playerAI->StartAutoFight(AutoPlay::AnyMonster);
    });
    MonsterSpawnManager::Instance()->OnEndInfiniteTowerMobSpawn.Add(this, [this] { EndStage(true); });
    playerHealth = OwnCharacter() ? OwnCharacter()->playerHealth : nullptr;
    if (playerHealth) playerHealth->OnDeath.Add(this, [this] { EndStage(false); });
}

void GameScene_PlayLocal::StopListening() {
    if (const auto world = GameSettingsManager::Instance()) {
        world->OnCompletedMapChange.RemoveOwner(this);
        world->OnStartGame.RemoveOwner(this);
    }
    if (const auto monsters = MonsterSpawnManager::Instance()) monsters->OnEndInfiniteTowerMobSpawn.RemoveOwner(this);
    if (playerHealth) playerHealth->OnDeath.RemoveOwner(this);
}

// Stage.

void GameScene_PlayLocal::StartStage(const InfiniteTowerData& stageData, eLocalGameType type, int code) {
    StageMapCamera::Main()->StopCameraWork();
    isDungeonFinished = false;
    Display().FinishLocalDungeonClearDisplay();
    MultiGameManager::PlayerRecentData::Init();
    if (code >= 0) acceptCode = code;
    sceneData = {type, &stageData};
    PlayerHPPotion::ResetPotion();
    ShowDungeonBar(true);
}

void GameScene_PlayLocal::OnCompleteStageLoad() {
    if (!sceneData.stageData) return;
    if (const auto display = BattleFieldUI::Instance()->multiDungeonUI)
        display->OnStartLocalGame(sceneData.stageData->floor_type);
    if (sceneData.localGameType != eLocalGameType::INFINITE_TOWER) SpawnMonster(CountdownSeconds);
    StopRoutine(timerRoutine);
    timerRoutine = Timer(CountdownSeconds);
    StartRoutine(timerRoutine);
}

void GameScene_PlayLocal::SpawnMonster(int delaySeconds) {
    const MAPDATA& map = *GameSettingsManager::Instance()->CurCurMapData();
    const auto areas = MobArrangeManager::Instance()->GetDataList_MOBARRANGE(map.MapIndex);
    std::vector<const InfiniteSpawnData*> waves;
    for (const InfiniteSpawnData& row : InfiniteTowerDataManager::Instance()->GetSpawnDataList(sceneData.floorSeq()))
        waves.push_back(&row);
    MonsterSpawnManager::Instance()->StartSpawn(map, waves, areas.empty() ? nullptr : &*areas.begin(), SpawnType::LOCAL,
                                                delaySeconds);
}

Routine GameScene_PlayLocal::Timer(float delayTime) {
    co_yield Yield{Yield::Until::Seconds, delayTime};
    Display().bd_OnScreenAlert.Stop();
    if (sceneData.localGameType == eLocalGameType::INFINITE_TOWER) {
        waitingStart = true;
        LocalGameCommands::sendLocalGame_Start();
        while (waitingStart) co_yield nullptr;
        SpawnMonster(0);
    }
    for (playTime = 0;; co_yield nullptr) {
        const int before = static_cast<int>(playTime);
        playTime += SeenSeconds(); // doesn't count while the phone is asleep, like the monsters
        if (static_cast<int>(playTime) != before) onElapsedTimeChanged(static_cast<int>(playTime));
        CheckCondition();
    }
}

void GameScene_PlayLocal::CheckCondition() {
    const float limit = sceneData.floorTime();
    if (limit < 1 || playTime <= limit) return; // below 1: no time limit
    const eLocalGameFloorType clock{sceneData.stageData->floor_type};
    if (clock != eLocalGameFloorType::NONE) EndStage(clock == eLocalGameFloorType::TIME_HOLD);
}

void GameScene_PlayLocal::EndStage(bool clearResult) {
    using enum DirectorTypes::eScreenAlertType;
    if (isDungeonFinished || !sceneData.stageData) return;
    isDungeonFinished = true;
    isCleared = clearResult;
    Display().bd_OnScreenAlert.Play(clearResult ? DUNGEON_SUCCESS : DUNGEON_FAIL, {}, true);
    if (!clearResult) MonsterSpawnManager::Instance()->ClearMonsters();
    ClearStage();
    if (const auto potions = PlayerHPPotion::OfPlayer()) potions->SetUseablePotionCount(0);
    // The protocol has a field for the damage, which is always 0.
    LocalGameCommands::RequestLocalGame_End(
        sceneData.localGameType, Keys({{"1", acceptCode}, {"2", clearResult}, {"3", 0}}), clearResult,
        Bound(this, [this](bool counted) { StartDungeonResultProcess(counted); }));
    if (const auto own = OwnCharacter()) own->playerAI->StopAuto();
}

void GameScene_PlayLocal::ClearStage() {
    StopRoutine(std::exchange(timerRoutine, nullptr));
    ShowDungeonBar(false);
}

// Result.

void GameScene_PlayLocal::StartDungeonResultProcess(bool counted) {
    isCleared = counted;
    if (!Display().isDoingCameraEffect()) return OpenResult();
    Display().onEffectEnd.RemoveOwner(this);
    Display().onEffectEnd.Add(this, &GameScene_PlayLocal::OpenResult);
}

void GameScene_PlayLocal::OpenResult() {
    constexpr float fadeTime = 3;
    Display().onEffectEnd.RemoveOwner(this);
    const auto toTheMiddle = [] {
        const auto own = OwnCharacter();
        if (!own) return;
        own->playerMovement->SetToPosition(StageMapCamera::Main()->GetMapSizeVec2().x / 2,
                                           0.5f - own->playerMovement->PlayerPosition().y);
    };
    const auto showResult = Bound(this, [this] {
        OnBattleEnd();
        Display().StartLocalDungeonClearDisplay(1.5f, {});
        ShowResult();
    });
    BattleFieldUI::Instance()->multiDungeonUI->StartFadingEffect(fadeTime, toTheMiddle, showResult);
}

void GameScene_PlayLocal::ShowResult() {
    const InfiniteTowerData& stage = *sceneData.stageData;
    if (sceneData.localGameType != eLocalGameType::INFINITE_TOWER) {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_EVENT_DUNGEON_RESULT,
                                       std::make_shared<Window_EventDungeonResult>(isCleared, stage.GetGifts()));
        return;
    }
    const PlayerLocalGameData_InfiniteTower& tower = OwnLocalGames->tower;
    const GSObject& end = *tower.gsClearObj;
    const int floor = stage.GetMonsterTowerFloor();
    const auto request = std::make_shared<CreateData>(UIControlType::INFINITE_TOWER_RESULT_UI);
    if (end.ContainsKey("IsSeasonChanged")) request->Put("SEASON_FINISHED", true);
    request->Put("RESULT", end.ContainsKey("2"));
    request->Put("CUR_CLEAR_TIME_IN_MILLISEC", end.ContainsKey("2") ? end.GetInt("2") : 0);
    request->Put("BEST_CLEAR_TIME_IN_MILLISEC", std::max(tower.BestTime(floor), 0) * 10);
    request->Put("INFINITE_TOWER_DATA", &stage);
    request->Put("IS_FIRST_CLEAR", !tower.HasCleared(floor));
    OrvaneUIManager::OpenUIControl(request);
}

void GameScene_PlayLocal::ShowResultAgain() {
    if (isDungeonFinished) ShowResult();
}

static void CloseResults() {
    if (!OrvaneUIManager::Instance()) return; // the game is closing
    CommonUtil::CloseUIByType({UIControlType::WINDOW_EVENT_DUNGEON_RESULT, UIControlType::INFINITE_TOWER_RESULT_UI});
}

void GameScene_PlayLocal::OnBattleEnd() {
    const auto own = OwnCharacter();
    if (!own || own->characterState->isDying || GameSceneManager::Instance()->CurScene() != GameScene::LocalDungeon)
        return;
    if (!tempObjectForCameraFocus) tempObjectForCameraFocus = SceneObject::Create("temp", &Object());
    const bool upright = ScreenWrapper::CurScreenMode() == ScreenWrapper::ScreenMode::Portrait;
    tempObjectForCameraFocus->SetPosition(own->Object().Position() + Vector3{upright ? 0 : 1.45f, -0.3f, 0});
    StageMapCamera::Main()->StartCameraWork(tempObjectForCameraFocus, {});
}

// Leaving.

/// The stage continues until the server lets the player leave: if it refuses, the player can try again.
void GameScene_PlayLocal::ExitScene() {
    ShowDungeonBar(false);
    LocalGameCommands::Request_OUT_LOCAL_DUNGEON(Bound(this, [] { ShowDungeonBar(true); }));
    StageMapCamera::Main()->StopCameraWork();
    Display().FinishLocalDungeonClearDisplay();
}

void GameScene_PlayLocal::OnDestroy() {
    ClearStage();
    StopListening();
    CloseResults();
    const auto hud = BattleFieldUI::Instance();
    if (hud && hud->multiDungeonUI) hud->multiDungeonUI->Clear();
    GameScene_Base::OnDestroy();
}

#include "game/monster/MonsterSpawnManager.h"

#include "engine/Numbers.h"
#include "engine/Template.h"
#include "game/character/player/CharacterManager.h"
#include "game/director/BattleDisplay.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterMovementSetting.h"
#include "game/monster/body/MonsterBuff.h"
#include "game/monster/body/MonsterEffect.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/grid/CommonUtilGround.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "user/character/Lessons.h"

static constexpr int MonstersNotPlacedText = 263742;

void MonsterSpawnManager::OnWake() {
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &MonsterSpawnManager::ClearMonsters);
    CharacterManager::Instance()->OnRemoveCharEvent.Add(this, [this](int cid) { HandleOnRemoveCharEvent(cid); });
}

// Spawning.

void MonsterSpawnManager::HandleOnCompletedMapLoad(const MAPDATA* mapData) {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene == GameScene::Field && mapData) StartSpawn(*mapData, SpawnType::FIELD, false);
    if (scene == GameScene::MultiDungeon && mapData) StartSpawn(*mapData, SpawnType::DUNGEON, false);
    if (scene == GameScene::Wedding && processSyncData) processSyncData();
}

void MonsterSpawnManager::PartyMonsterRelocation() {
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData()) HandleOnCompletedMapLoad(map);
    else OrvaneUIManager::YesPopup(MonstersNotPlacedText);
}

void MonsterSpawnManager::StartSpawn(const MAPDATA& mapData, SpawnType spawnType, bool keepOld) {
    isLoadingMonster = true;
    if (!keepOld) ClearMonsters();

    int seed = RandomDataManager::Instance()->Seed;
    // Towns have no rows, which isn't an error.
    const int mapIndex = mapData.Stage * 100 + mapData.Group;
    for (const MOBARRANGE& row : MobArrangeManager::Instance()->mobArrangeDic.All(mapIndex)) {
        const auto spawn = MakeSpawn(spawnType, &row, &mapData, row.MobID);
        const MonsterAIType type = spawn->monsterAIType;
        if (type == MonsterAIType::FIELD_SPAWN_BOSS || type == MonsterAIType::FIELD_SPAWN_NORMAL) continue;
        spawnList.push_back(spawn);
        for (int i = 0; i < row.Count; i++) CreateMonster(spawn, row.No * 1000 + i, spawn->GetSpawnPos(0, 0), seed);
    }
    if (processSyncData) processSyncData();

    isLoadingMonster = false;
    IsInitLoadedMonster = true;
}

void MonsterSpawnManager::StartSpawn(float x, float y, int mobArrangeNo, int monsterID, int monsterKey,
                                     const NetMonsterData& values, SpawnType spawnType) {
    Ref<MonsterAI> monAI = GetMonsterAI(monsterKey);
    if (monAI) {
        // Only leaving the state RESPAWNING brings a dead monster back to life.
        if (monAI->AiStateType() == eAiStateType::DEAD) monAI->SetAiStateType(eAiStateType::RESPAWNING);
        monAI->SetAiStateType(eAiStateType::WAIT_TIME);
    } else if (const MOBARRANGE* row = MobArrangeManager::Instance()->GetData_MOBARRANGE(mobArrangeNo)) {
        const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
        const auto spawn = MakeSpawn(spawnType, row, map, monsterID, values);
        spawnList.push_back(spawn);
        int seed = RandomDataManager::Instance()->Seed;
        monAI = CreateMonster(spawn, monsterKey, spawn->GetSpawnPos(x, y), seed);
    }
    if (monAI) monAI->serverAIDatas.Init(monAI->Object().Position().XY());
}

std::shared_ptr<MonsterSpawn> MonsterSpawnManager::MakeSpawn(SpawnType spawnType, const MOBARRANGE* row,
                                                             const MAPDATA* mapData, int monsterID,
                                                             std::optional<NetMonsterData> values) {
    static const MOBARRANGE noRow{};
    const auto spawn = std::make_shared<MonsterSpawn>();
    spawn->spawnType = spawnType;
    spawn->mobArrange = row ? row : &noRow;
    spawn->monsterData = MonsterDataManager::Instance()->GetMobData(monsterID);
    spawn->monsterAIType = spawn->GetMonsterAIType();
    spawn->netMonsterData = values.value_or(NetMonsterData(*spawn->monsterData, 2, 1));
    const Area area = GetSpawnArea(mapData, row);
    spawn->spawnArea = area.rect;
    spawn->spawnATRLine = area.atrLine;
    spawn->monsterPrefab = GetMonsterPrefab(*spawn->monsterData);
    return spawn;
}

Ref<SceneObject> MonsterSpawnManager::GetMonsterPrefab(const MonsterGameData& record) {
    Ref<SceneObject>& prefab = monsterPrefabs[record.global_monsterID];
    const auto bundles = BundlePatchManager::Instance();
    const auto group = AssetBundleGroupName::PublicMonster;
    if (!prefab) prefab = bundles->ResourcesLoad<SceneObject>(group, record.templateSequence, record.templateIndex);
    if (!prefab) prefab = bundles->ResourcesLoad<SceneObject>(group, std::to_string(MonsterDataManager::baseMonsterID));
    return prefab;
}

Ref<MonsterAI> MonsterSpawnManager::CreateMonster(const std::shared_ptr<MonsterSpawn>& spawn, int monsterKey,
                                                  Vector3 position, int& seed) {
    if (!monsterBase) monsterBase = Resources::Load<SceneObject>("Prefabs/Base/EnemyBase");
    if (!monsterBase) return nullptr;
    if (!monsterGroup) monsterGroup = SceneObject::Create("MonsterGroup", &Object());
    ClearMonster(GetMonsterAI(monsterKey));

    const auto monAI = Instantiate(monsterBase, position, {}, monsterGroup)->Get<MonsterAI>();
    monsterAIDic.Add(monsterKey, monAI);
    monAI->monsterDatas.SetSpawnData(spawn);
    seed = monAI->Init(monsterKey, seed);
    return monAI;
}

// Spawn areas.

/// Converts from map pixels, where y points downwards, to world units.
static Rect WorldRect(float left, float top, float right, float bottom) {
    return {left / 100, -bottom / 100, (right - left) / 100, (bottom - top) / 100};
}

Rect MonsterSpawnManager::CalcSpawnArea(const MAPDATA* map, const MOBARRANGE* row) {
    if (!map || !row) return {};
    const bool linked = map->Map_Count >= 2;
    if (linked && map->Map_Link != 1 && map->Map_Link != 2) return {};
    const int dx = linked && map->Map_Link == 1 ? map->Map_Width_Size * row->MapID : 0;
    const int dy = linked && map->Map_Link == 2 ? map->Map_Height_Size * row->MapID : 0;
    return WorldRect(static_cast<float>(row->RectLeft + dx), static_cast<float>(row->RectTop + dy),
                     static_cast<float>(row->RectRight + dx), static_cast<float>(row->RectBottom + dy));
}

static int NoLine() {
    Debugs::LogError("Cannot find ATRLINE");
    return -1;
}

static int LineBelow(Rect area) {
    const MapGrid& grid = *GameSettingsManager::Instance();
    const float x = area.x + area.width / 2;
    const int row = CommonUtil::GetNearestGround_mapY(grid.tileWidth, grid.tileHeight, grid.mapWidth, grid.mapHeight,
                                                      grid.atrData, x, area);
    const auto [tileX, tileY] = grid.GetMapXYtoMapXY(ToInt(x / grid.tileWidth), row);
    return grid.atrLineData.Contains(tileX, tileY) ? grid.atrLineData(tileX, tileY) : NoLine();
}

MonsterSpawnManager::Area MonsterSpawnManager::GetSpawnArea(const MAPDATA* map, const MOBARRANGE* row) {
    if (!map) return {{}, NoLine()};
    if (!row) {
        Debugs::LogError("Cannot find mobArrange");
        const auto width = static_cast<float>(map->Map_Total_Width_Size());
        const auto height = static_cast<float>(map->Map_Total_Height_Size());
        const Rect middle = WorldRect(0.15f * width, 0.7f * height, 0.85f * width, 0.8f * height);
        return {middle, LineBelow(middle)};
    }
    if (const auto known = spawnAreaDic.find(row->No); known != spawnAreaDic.end()) return known->second;
    const Rect rect = CalcSpawnArea(map, row);
    return spawnAreaDic[row->No] = {rect, LineBelow(rect)};
}

// Removing.

void MonsterSpawnManager::ClearMonsters() {
    for (const auto& monAI : GetMonsterAIList()) DestroyMonster(*monAI);
    IsInitLoadedMonster = false;
    ForgetMap();
}

void MonsterSpawnManager::MemorizeMonsters() {
    for (const auto& monAI : GetMonsterAIList())
        SlotPoolManager::Instance()->MemorizeInstance(Ref(&monAI->Object()), std::to_string(monAI->monsterKey()));
    ForgetMap();
}

void MonsterSpawnManager::ForgetMap() {
    if (waveSpawnerRoutine) StopRoutine(std::exchange(waveSpawnerRoutine, nullptr));
    spawnList.clear();
    monsterKillCountDic.clear();
    monsterAIDic = {};
    playerAggroList.clear();
    spawnAreaDic.clear();
    monsterPrefabs.clear();
    if (const auto hud = BattleFieldUI::Instance(); hud && hud->monsterHealthUI) hud->monsterHealthUI->TurnOffHPBar(0);
}

void MonsterSpawnManager::ClearMonster(Ref<MonsterAI> monAI) {
    if (!monAI) return;
    RemoveMonsterFromSpawnList(*monAI);
    DestroyMonster(*monAI);
}

void MonsterSpawnManager::DestroyMonster(MonsterAI& monAI) {
    if (GetMonsterAI(monAI.monsterKey()) == &monAI) monsterAIDic.Remove(monAI.monsterKey());
    monAI.aggro.RemoveAggro(monAI);
    monAI.monsterEffect->ClearAllEffect();
    monAI.SetEnabled(false); // stops the monster for the rest of this frame
    Destroy(&monAI.Object());
}

void MonsterSpawnManager::RemoveMonsterFromSpawnList(MonsterAI& monAI) {
    std::erase(monAI.monsterDatas.monsterSpawnData->spawnedMonsters, monAI.monsterKey());
}

// Kills and other functions.

void MonsterSpawnManager::OnMonsterDead(int monsterKey) {
    const auto monAI = GetMonsterAI(monsterKey);
    if (!monAI) return;
    const MonsterAIType type = monAI->monsterDatas.monsterAIType();
    monsterKillCountDic[monAI->monsterDatas.monsterID()]++;
    OnPlayerMonsterKill();
    OnPlayerMonsterKill_AITYPE(type, monsterKey);
}

int MonsterSpawnManager::GetMonsterKillCount(int monsterID) const {
    const auto kills = monsterKillCountDic.find(monsterID);
    return kills == monsterKillCountDic.end() ? 0 : kills->second;
}

void MonsterSpawnManager::RaidEpicBossEffect(const MonsterAI& monAI) {
    using enum BattleDisplay::eScreenAlertType;
    if (monAI.aiGradeType == eAiGradeType::NORMAL || Lessons::isPlayingTutorial()) return;
    BattleDisplay::Instance()->bd_OnScreenAlert.Play(monAI.aiGradeType == eAiGradeType::BOSS ? RAID_BOSS : EPIC_BOSS);
}

void MonsterSpawnManager::AddMonsterBuff(std::shared_ptr<BuffTimeData> buff, int monsterKey) const {
    if (const auto monAI = GetMonsterAI(monsterKey)) monAI->monsterBuff->AddBuff(buff);
}

void MonsterSpawnManager::HandleOnRemoveCharEvent(int cid) const {
    if (!PartyManager::Instance()->FindPartyMember(cid)) return;
    for (const auto& monAI : GetMonsterAIList()) monAI->OnRecvExitData(cid);
}

bool MonsterSpawnManager::DoRotateMovement() {
    const auto setting = CustomConfig::MonsterMovementSetting();
    return setting && setting->doRotateMovement;
}

float MonsterSpawnManager::BaseRotateAngle() {
    return DoRotateMovement() ? CustomConfig::MonsterMovementSetting()->baseRotateAngle : 0;
}

float MonsterSpawnManager::RotTime() {
    return DoRotateMovement() ? CustomConfig::MonsterMovementSetting()->rotTime : 0;
}

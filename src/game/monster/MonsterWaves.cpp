// Monster waves in solo dungeons. They run on game time.
#include <algorithm>

#include "game/director/BattleDisplay.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/monsters/RandomDataManager.h"

static constexpr float secondsBetweenWaves = 3;

void MonsterSpawnManager::StartSpawn(const MAPDATA& mapData, const std::vector<const InfiniteSpawnData*>& rows,
                                     const MOBARRANGE* row, SpawnType spawnType, int delaySeconds) {
    isLoadingMonster = true;
    ClearMonsters();
    for (const InfiniteSpawnData* wave : rows) {
        if (!wave) continue;
        const auto spawner = MakeSpawn(spawnType, row, &mapData, wave->mob_id);
        spawner->towerSpawnData = wave;
        spawner->netMonsterData.modelScale = static_cast<float>(wave->mob_size) * 0.01f;
        spawnList.push_back(spawner);
    }
    waveSpawnerRoutine = WaveSpawner(delaySeconds);
    StartRoutine(waveSpawnerRoutine);
    isLoadingMonster = false;
    IsInitLoadedMonster = true;
}

Routine MonsterSpawnManager::WaveSpawner(int delaySeconds) {
    if (delaySeconds >= 1) co_yield Yield{Yield::Until::Seconds, static_cast<float>(delaySeconds)};
    OnStartInfiniteTowerMobSpawn();

    std::map<int, Spawns> waves;
    for (const auto& spawner : spawnList)
        if (spawner->towerSpawnData) waves[spawner->towerSpawnData->wave].push_back(spawner);
    for (int wave = 1; waves.contains(wave); wave++) {
        co_yield DoWaveSpawn(waves[wave]);
        if (waves.contains(wave + 1)) co_yield Yield{Yield::Until::Seconds, secondsBetweenWaves};
        co_yield nullptr;
    }
    OnEndInfiniteTowerMobSpawn();
}

Routine MonsterSpawnManager::DoWaveSpawn(Spawns spawners) {
    int seed = RandomDataManager::Instance()->Seed;
    for (const auto& spawner : spawners) CreateWaveMonsters(spawner, spawner->towerSpawnData->initial_spawn, seed);
    while (true) {
        for (const auto& spawner : spawners) {
            const InfiniteSpawnData& row = *spawner->towerSpawnData;
            const int left = row.max_spawn - spawner->totalSpawned;
            if (left <= 0) continue;
            spawner->lastSpawnTime += Clock::DeltaTime();
            const bool isDue = spawner->lastSpawnTime >= static_cast<float>(row.respawn_time);
            if (!isDue && spawner->spawnedMonsters.size() >= row.force_respawn_count) continue;
            spawner->lastSpawnTime = 0;
            CreateWaveMonsters(spawner, std::min<int>(row.respawn_count, left), seed);
        }
        if (IsWaveSpawnCompleted(spawners)) co_return;
        co_yield nullptr;
    }
}

void MonsterSpawnManager::CreateWaveMonsters(const std::shared_ptr<MonsterSpawn>& spawner, int count, int& seed) {
    for (int i = 0; i < count; i++) {
        const int key = spawner->towerSpawnData->inifinity_id * 1000 + ++spawner->totalSpawned;
        const auto monAI = CreateMonster(spawner, key, spawner->GetSpawnPos(0, 0), seed);
        if (!monAI) continue; // the monster couldn't be created: don't count it, or the wave would never end
        spawner->spawnedMonsters.push_back(key);
        RaidEpicBossEffect(*monAI);
        BattleDisplay::Instance()->bd_OffScreenPointer.Play(BattleDisplay::eScreenPointerType::RED,
                                                            BattleDisplay::ePointerAnimation::BLINK, &monAI->Object(),
                                                            {}, {}, true, true, 0.05f);
    }
}

bool MonsterSpawnManager::IsWaveSpawnCompleted(const Spawns& spawners) {
    return std::ranges::all_of(spawners, [](const auto& spawner) {
        return spawner->spawnedMonsters.empty() && spawner->totalSpawned >= spawner->towerSpawnData->max_spawn;
    });
}

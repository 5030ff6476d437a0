#pragma once
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"

struct InfiniteSpawnData;
struct MonsterGameData;

/// A stage of a solo dungeon as the windows show it.
struct LocalDungeonDatas {
    explicit LocalDungeonDatas(const InfiniteTowerData& stage);

    const InfiniteTowerData* stageData;
    std::vector<const InfiniteSpawnData*> spawnList;
    eLocalGameType gameType;
    std::string dungeonName;
    int suggestAtk, suggestDef, lvLimit;
    eLocalGameDiffType diff;
    eLocalGameDayType dayType;
    eLocalGameFloorType floorType;
    GiftData rewardData;                             // the first of the stage's rewards
    std::vector<const MonsterGameData*> mobDataList; // each kind once, in the order of the waves
};

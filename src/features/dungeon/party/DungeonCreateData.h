#pragma once
#include "ground/data/tables/dungeons/DungeonData.h"

struct MAPEVENT;

/// The current party dungeon, and the progress in it.
struct DungeonCreateData {
    DungeonCreateData() = default;
    explicit DungeonCreateData(const DungeonData& dungeon)
        : createData(&dungeon), curStageID(dungeon.dungeon_id), nextStageID(dungeon.dungeon_id),
          potionLimit(dungeon.limit_potion) {}

    const DungeonData* createData = nullptr; // the first stage; null before the first run
    int curStageID = 0, nextStageID = 0;     // equal, except between two stages
    bool isPublicRoom = false;
    int potionLimit = 0;
    const MAPEVENT* nextStagePortal = nullptr; // null until the stage is cleared
    bool ForMultiDungeonQuest = false;         // whether a main quest leads into this kind of dungeon

    bool IsCropDungeon() const { return Is(DungeonData::Type::CropDungeon); }
    bool Is(DungeonData::Type type) const { return createData && createData->DungeonType() == type; }
    bool CostsTicket() const {
        return createData && !IsCropDungeon() && createData->TimeType() != DungeonTimeType::IgnoreDungeonTicket;
    }
    const DungeonData* GetCurStageData() const;
    const DungeonData* GetNextStageData() const;
    void Reset() { curStageID = nextStageID = createData->dungeon_id; }
};

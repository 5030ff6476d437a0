#pragma once
#include "ground/data/tables/dungeons/DungeonData.h"

struct MAPEVENT;

/// The party dungeon that is being played, and how far.
struct DungeonCreateData {
    DungeonCreateData() = default;
    explicit DungeonCreateData(const DungeonData& dungeon)
        : createData(&dungeon), curStageID(dungeon.dungeon_id), nextStageID(dungeon.dungeon_id),
          potionLimit(dungeon.limit_potion) {}

    const DungeonData* createData = nullptr; // the first stage; null before the first run
    int curStageID = 0, nextStageID = 0;     // the same, but between two stages
    bool isPublicRoom = false;
    int potionLimit = 0;
    const MAPEVENT* nextStagePortal = nullptr; // null while the stage isn't cleared
    bool ForMultiDungeonQuest = false;         // a main quest leads into this kind of dungeon

    bool IsCropDungeon() const { return Is(DungeonData::Type::CropDungeon); }
    bool Is(DungeonData::Type type) const { return createData && createData->DungeonType() == type; }
    bool CostsTicket() const {
        return createData && !IsCropDungeon() && createData->TimeType() != DungeonTimeType::IgnoreDungeonTicket;
    }
    const DungeonData* GetCurStageData() const;
    const DungeonData* GetNextStageData() const;
    void Reset() { curStageID = nextStageID = createData->dungeon_id; }
};

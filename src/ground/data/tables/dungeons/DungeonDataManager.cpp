/*
 * Loads the dungeon table and answers searches that need more than a key. Both searches scan the
 * rows in table order.
 */
#include "ground/data/tables/dungeons/DungeonDataManager.h"

TABLE_MANAGER(DungeonDataManager);

void DungeonDataManager::ReadData(OrvaneDB& db) {
    dungeons.Read(db.GameDB());
    // The index is built from the rows, so it has to follow the read.
    byMap.Build(dungeons.Rows());
}

// Stages of one dungeon are linked by desc_id: if the map belongs to stage 3 with desc_id 50, the
// result is the MultiDungeon row with desc_id 50 and stage_count 1. An unknown map leaves `stage`
// null, so no row matches.
const DungeonData* DungeonDataManager::GetFirstMapIndexOfMultiDungeon(int mapIndex,
                                                                      std::optional<int> dungeonGrade) const {
    const DungeonData* stage = GetDungeonInfoDataByMapIndex(mapIndex);
    for (const DungeonData& row : dungeons.Rows())
        if (stage && row.DungeonType() == DungeonData::Type::MultiDungeon && row.isStartStageData() &&
            row.desc_id == stage->desc_id && row.dungeon_grade == dungeonGrade.value_or(row.dungeon_grade))
            return &row;
    return nullptr;
}

// Looks just at the type, the stage number and the deleted flag; the start and end times play no
// part.
bool DungeonDataManager::AvailableEventDungeon() const {
    return std::ranges::any_of(dungeons.Rows(), [](const DungeonData& row) {
        return row.DungeonType() == DungeonData::Type::EventMultiDungeon && row.isStartStageData() &&
               row.isUsableData();
    });
}

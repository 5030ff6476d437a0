#include "ground/data/tables/dungeons/DungeonDataManager.h"

TABLE_MANAGER(DungeonDataManager);

void DungeonDataManager::ReadData(OrvaneDB& db) { dungeons.Read(db.GameDB()); }

bool DungeonDataManager::AvailableEventDungeon() const {
    return std::ranges::any_of(dungeons.Rows(), [](const DungeonData& row) {
        return row.DungeonType() == DungeonData::Type::EventMultiDungeon && row.isStartStageData() &&
               row.isUsableData();
    });
}

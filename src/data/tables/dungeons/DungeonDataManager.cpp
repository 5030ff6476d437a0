#include "data/tables/dungeons/DungeonDataManager.h"

TABLE_MANAGER(DungeonDataManager);

void DungeonDataManager::ReadData(OrvaneDB& db) { dungeons.Read(db.GameDB()); }

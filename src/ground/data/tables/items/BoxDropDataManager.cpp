#include "ground/data/tables/items/BoxDropDataManager.h"

TABLE_MANAGER(BoxDropDataManager);

void BoxDropDataManager::ReadData(OrvaneDB& db) { dataList.Read(db.GameDB()); }

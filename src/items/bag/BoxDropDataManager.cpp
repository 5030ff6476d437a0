#include "items/bag/BoxDropDataManager.h"

TABLE_MANAGER(BoxDropDataManager);

void BoxDropDataManager::ReadData(OrvaneDB& db) { dataList.Read(db.GameDB()); }

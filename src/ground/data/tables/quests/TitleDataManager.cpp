#include "ground/data/tables/quests/TitleDataManager.h"

TABLE_MANAGER(TitleDataManager);

void TitleDataManager::ReadData(OrvaneDB& db) { titles.Read(db.GameDB()); }

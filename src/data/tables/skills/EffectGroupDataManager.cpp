#include "data/tables/skills/EffectGroupDataManager.h"

TABLE_MANAGER(EffectGroupDataManager);

void EffectGroupDataManager::ReadData(OrvaneDB& db) { effectGroupDic.Read(db.ClientDB()); }

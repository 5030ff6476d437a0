#include "ground/data/tables/quests/MailContentsDataManager.h"

TABLE_MANAGER(MailContentsDataManager);

void MailContentsDataManager::ReadData(OrvaneDB& db) { contents.Read(db.GameDB()); }

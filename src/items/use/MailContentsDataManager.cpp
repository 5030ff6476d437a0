#include "items/use/MailContentsDataManager.h"

TABLE_MANAGER(MailContentsDataManager);

void MailContentsDataManager::ReadData(OrvaneDB& db) { contents.Read(db.GameDB()); }

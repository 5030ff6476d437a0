#include "ground/data/texts/ProhibitedWordDataManager.h"

TABLE_MANAGER(ProhibitedWordDataManager);

void ProhibitedWordDataManager::ReadData(OrvaneDB& db) { prohibitedWords.Read(db.GameDB()); }

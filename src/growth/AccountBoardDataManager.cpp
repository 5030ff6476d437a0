/*
 * Reads the list of account board data from the game database.
 */
#include "growth/AccountBoardDataManager.h"

TABLE_MANAGER(AccountBoardDataManager);

void AccountBoardDataManager::ReadData(OrvaneDB& db) { accountBoardDataList.Read(db.GameDB()); }

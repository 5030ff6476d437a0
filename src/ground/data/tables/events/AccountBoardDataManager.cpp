/*
 * Fills the account board's list of circles from the game database.
 */
#include "ground/data/tables/events/AccountBoardDataManager.h"

TABLE_MANAGER(AccountBoardDataManager);

void AccountBoardDataManager::ReadData(OrvaneDB& db) { accountBoardDataList.Read(db.GameDB()); }

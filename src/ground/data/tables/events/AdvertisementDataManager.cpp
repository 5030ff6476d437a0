/*
 * Fills the table of ad rewards from the game database.
 */
#include "ground/data/tables/events/AdvertisementDataManager.h"

TABLE_MANAGER(AdvertisementDataManager);

void AdvertisementDataManager::ReadData(OrvaneDB& db) { advertisements.Read(db.GameDB()); }

/*
 * Fetches the table names once, then lets each map record check its own tables against that list.
 */
#include "ground/data/tables/maps/TileNameDataManager.h"

#include "ground/data/tables/maps/MapDataManager.h"

void TileNameDataManager::ReadData(OrvaneDB& db) {
    Report_Progress_Read(0.5f);
    const auto tableNames = db.TileDB()->SelectSQLString("SELECT name FROM 'SQLITE_MASTER' WHERE type = 'table'");
    for (MAPDATA& map : MapDataManager::Instance()->mapDataDic.Rows()) map.ValidateMapResourceData(tableNames);
}

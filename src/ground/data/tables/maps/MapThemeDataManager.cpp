/*
 * Loads the tints and finds them by map, with white as the fallback.
 */
#include "ground/data/tables/maps/MapThemeDataManager.h"

#include "ground/core/Debugs.h"

TABLE_MANAGER(MapThemeDataManager);

void MapThemeDataManager::ReadData(OrvaneDB& db) {
    // A failed read is only logged, so it doesn't stop the loading.
    try {
        _mapThemes.Read(db.ClientDB());
    } catch (const std::exception& cause) {
        Debugs::LogFormat("MapThemeData 가 존재하지 않습니다. {0}", cause.what());
    }
}

const MapThemeData* MapThemeDataManager::GetMapThemeByMapID(int mapID) const {
    const MapThemeData* theme = _mapThemes.Find(mapID);
    return theme ? theme : &MapThemeData::NULL_;
}

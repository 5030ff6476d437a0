#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/maps/MapThemeData.h"

class MapThemeDataManager : public OrvaneDataMono<MapThemeDataManager> {
public:
    /// Never null: white for a map without a theme.
    const MapThemeData* GetMapThemeByMapID(int mapID) const;
    /// If this table is missing, the game continues without it.
    void ReadData(OrvaneDB& db) override;

private:
    Table<&MapThemeData::map_id, Duplicates::FirstWins> _mapThemes;
};

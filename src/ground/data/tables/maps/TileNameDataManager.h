#pragma once
#include "ground/data/db/OrvaneDataMono.h"

/// Has no table of its own: it sets in each map record which of the map's tile tables exist. The maps must be read
/// first.
class TileNameDataManager : public OrvaneDataMono<TileNameDataManager, eDataManagerType::TileNameDataManager> {
public:
    void ReadData(OrvaneDB& db) override;
};

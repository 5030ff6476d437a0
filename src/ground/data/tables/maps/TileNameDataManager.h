#pragma once
#include "ground/data/db/OrvaneDataMono.h"

/// Keeps no table: it notes in each map record which of its tile tables exist. The maps must have been read.
class TileNameDataManager : public OrvaneDataMono<TileNameDataManager, eDataManagerType::TileNameDataManager> {
public:
    void ReadData(OrvaneDB& db) override;
};

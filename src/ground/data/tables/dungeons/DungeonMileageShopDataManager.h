#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/dungeons/DungeonMileageShopData.h"

/// Empty until ReadData is called: the normal loading of the tables leaves it out.
class DungeonMileageShopDataManager : public OrvaneDataMono<DungeonMileageShopDataManager> {
public:
    const DungeonMileageShopData* GetDungeonMileageShopDataByID(int id) const { return rows.Find(id); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&DungeonMileageShopData::id, Duplicates::FirstWins> rows;
};

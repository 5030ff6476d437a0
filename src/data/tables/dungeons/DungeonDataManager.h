#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/dungeons/DungeonData.h"

class DungeonDataManager : public OrvaneDataMono<DungeonDataManager, eDataManagerType::DungeonDataManager> {
public:
    const DungeonData* GetDungeonInfoDataByID(int id) const { return dungeons.Find(id); } // withdrawn ones too
    const Records<DungeonData>& dungeonInfoDataList() const { return dungeons.Rows(); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&DungeonData::dungeon_id, Duplicates::FirstWins> dungeons;
};

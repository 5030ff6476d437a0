#pragma once
#include "engine/Pending.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/dungeons/DungeonData.h"

class DungeonDataManager : public OrvaneDataMono<DungeonDataManager, eDataManagerType::DungeonDataManager> {
public:
    const DungeonData* GetDungeonInfoDataByID(int id) const { return dungeons.Find(id); } // withdrawn ones too
    /// The first stage of the party dungeon that a map belongs to; null if there is none.
    const DungeonData* GetFirstMapIndexOfMultiDungeon(int mapIndex) const {
        return PENDING("the party dungeon of a map", nullptr);
    }
    bool AvailableEventDungeon() const;
    const Records<DungeonData>& dungeonInfoDataList() const { return dungeons.Rows(); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&DungeonData::dungeon_id, Duplicates::FirstWins> dungeons;
};

#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/dungeons/DungeonData.h"

#include <optional>

class DungeonDataManager : public OrvaneDataMono<DungeonDataManager, eDataManagerType::DungeonDataManager> {
public:
    const DungeonData* GetDungeonInfoDataByID(int id) const { return dungeons.Find(id); } // even if it is deleted
    const DungeonData* GetDungeonInfoDataByMapIndex(int mapIndex) const { return byMap.Find(mapIndex); }
    /// The first stage of the party dungeon that a map belongs to, whichever stage the map is; null if there is none.
    /// Without `dungeonGrade`, returns the first match in the table.
    const DungeonData* GetFirstMapIndexOfMultiDungeon(int mapIndex, std::optional<int> dungeonGrade = {}) const;
    bool AvailableEventDungeon() const;
    const Records<DungeonData>& dungeonInfoDataList() const { return dungeons.Rows(); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&DungeonData::dungeon_id, Duplicates::FirstWins> dungeons;
    Index<&DungeonData::map_index> byMap;
};

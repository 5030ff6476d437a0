#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/maps/PortalListData.h"

class PortalListDataManager : public OrvaneDataMono<PortalListDataManager, eDataManagerType::PortalListDataManager> {
public:
    /// The warps that a map offers, in table order. For warp items, pass 0.
    auto GetTownWarpPortalDataList(int mapIndex) const { return portalListDataDic.All(mapIndex); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&PortalListData::map_index, Duplicates::FirstWins> portalListDataDic;
};

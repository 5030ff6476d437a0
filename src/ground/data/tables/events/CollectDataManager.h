#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/CollectDatas.h"

#include <map>

class CollectDataManager : public OrvaneDataMono<CollectDataManager, eDataManagerType::CollectDataManager> {
public:
    const CollectDatas* GetCollectData(int id) const { return collectDatasDic.Find(id); }
    const CollectDatas* GetFishingData(int mapIndex) const; // the map's first fishing point, or null
    void ReadData(OrvaneDB& db) override;

private:
    Table<&CollectDatas::id> collectDatasDic;
    std::map<int, const CollectDatas*> fishingDatasDic;
};

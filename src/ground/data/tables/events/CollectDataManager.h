#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/CollectDatas.h"

#include <functional>
#include <map>

struct MAPEVENT;

class CollectDataManager : public OrvaneDataMono<CollectDataManager, eDataManagerType::CollectDataManager> {
public:
    const CollectDatas* GetCollectData(int id) const { return collectDatasDic.Find(id); }
    const CollectDatas* GetFishingData(int mapIndex) const; // the map's first fishing point, or null
    /// The map's first gathering point whose kind matches, or null.
    const MAPEVENT* FindPoint(int mapIndex, const std::function<bool(const CollectDatas&)>& fits) const;
    void ReadData(OrvaneDB& db) override;

private:
    Table<&CollectDatas::id> collectDatasDic;
    std::map<int, const CollectDatas*> fishingDatasDic;
};

#pragma once
#include "ground/data/tables/events/CollectData.h"

#include <algorithm>
#include <array>

struct MAPDATA;

/// A kind of gathering point.
struct CollectDatas {
    CollectDatas() = default;
    explicit CollectDatas(const CollectData& row);

    int id = 0;
    std::string name;
    eGatherType gatherType{};
    float castTime = 0;               // in seconds
    const MAPDATA* mapData = nullptr; // null if there is no such map
    int NeedCollectItem = 0, BehemothMapIndex = 0;
    std::string resPath;              // name of the point's template; empty for an unknown gatherType
    std::array<int, 5> dropIndexes{}; // ids of the items found here; 0: none

    bool Yields(int item) const { return std::ranges::count(dropIndexes, item) > 0; }
    bool IsNeedItem() const { return NeedCollectItem != 0; }
    int UseInventorySlotCount() const; // free slots in the bag needed for gathering
    std::string GetResPath() const;
};

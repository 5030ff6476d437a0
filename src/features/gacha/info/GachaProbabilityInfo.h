#pragma once
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"

#include <vector>

struct Tier;

/// The possible prizes of a gacha draw, with the server's weights.
struct GachaProbabilityInfo {
    struct WeightInfo {
        GiftData gift;
        int64_t Weight = 0;

        enum Kind { Pet, Item, Other }; // Other includes items and pets that aren't in the tables
        Kind Group() const;
        const ::Tier& Grade() const; // NONE for Other
    };
    int64_t TotalWeight = 0; // the sum of all weights; percentages are relative to this sum
    std::vector<WeightInfo> WeightInfos;

    static GachaProbabilityInfo Of(const Record& reply);
    std::string Percent(int64_t weight) const; // "33.33%"; truncated, not rounded
};

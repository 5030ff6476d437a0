#pragma once
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"

#include <vector>

struct Tier;

/// What a draw can give, as the server weighs it.
struct GachaProbabilityInfo {
    struct WeightInfo {
        GiftData gift;
        int64_t Weight = 0;

        enum Kind { Pet, Item, Other }; // an item or pet that no table has is one of the others
        Kind Group() const;
        const ::Tier& Grade() const; // NONE for the others
    };
    int64_t TotalWeight = 0; // all percentages are of it
    std::vector<WeightInfo> WeightInfos;

    static GachaProbabilityInfo Of(const Record& reply);
    std::string Percent(int64_t weight) const; // "33.33%": cut off, not rounded
};

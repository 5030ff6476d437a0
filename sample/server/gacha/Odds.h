#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/User.h"

#include <deque>

/// What a product's draws can give, each with its weight. The draws go by it, and the odds that players are shown are
/// the same.
struct Odds {
    struct Prize {
        GiftData gift;
        int64_t weight;
        bool operator==(const Prize&) const = default;
    };
    std::vector<Prize> prizes;
    int64_t Total() const;

    /// Refuses a product that draws nothing with NOT_EXISTS.
    static Odds Of(int product, JobBaseType job, bool isBonus);
    /// With what is on: while an event of their kind runs, rare prizes come twice as often.
    static Odds Now(World& world, int product, JobBaseType job, bool isBonus);
    GiftData Draw(World& world) const;
};

/// Kept in the world: what the next draws give, whatever their odds.
struct FixedDraws {
    using OfThisRun = void;
    std::deque<GiftData> next;
};

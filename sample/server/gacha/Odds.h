#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/User.h"

#include <deque>

/// The possible prizes of a product's draws, with their weights, for the draws and for the odds shown to players.
struct Odds {
    struct Prize {
        GiftData gift;
        int64_t weight;
        bool operator==(const Prize&) const = default;
    };
    std::vector<Prize> prizes;
    int64_t Total() const;

    /// Refuses with NOT_EXISTS if the product has no draws.
    static Odds Of(int product, JobBaseType job, bool isBonus);
    /// The current odds. During an event for pets, items or costumes, the weights of rare prizes of that kind double.
    static Odds Now(World& world, int product, JobBaseType job, bool isBonus);
    GiftData Draw(World& world) const;
};

/// Kept in the world, for tests: the results of the next draws, regardless of the odds.
struct FixedDraws {
    using NotSaved = void;
    std::deque<GiftData> next;
};

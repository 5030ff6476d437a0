#pragma once
#include "engine/net/GSObject.h"
#include "features/gacha/show/GachaResultUITarget.h"
#include "ground/data/tables/items/GiftData.h"

#include <optional>
#include <vector>

/// What a draw brought, as the reply tells it.
///     if (const auto prizes = Prizes::OfPaid(reply)) {
///         const auto cards = prizes->Cards(true);
///         const int mailed = prizes->TakeAll();
struct Prizes {
    std::vector<Record> goods;
    Record additional, bonus; // null without one

    // None where the reply brings nothing.
    static std::optional<Prizes> OfPaid(const Record& reply);
    static std::optional<Prizes> OfFree(const Record& reply);

    int Count() const { return static_cast<int>(goods.size()) + (additional ? 1 : 0); } // a bonus isn't counted

    // Each gives the account all of it, and tells how many went to the mailbox.
    int TakeAll() const;
    int TakeFree() const; // also raises the badge of the bag or the pets

    /// For the capsule machine. What has no card has no flag either.
    struct Shown {
        std::vector<GachaResultUITarget> targets;
        std::vector<bool> isTradables;
    };
    Shown Cards(bool useTierMode) const;
};

/// One of the goods of a reply, once the account has it; none for a kind that no show has.
std::optional<GiftData> GiftIn(const GSObject& row);

/// One record. None for what has no card: an unknown item, say, or a kind that isn't drawn.
std::optional<GachaResultUITarget> GetTarget(const Record& goods, bool isBonus, bool useTierMode);
bool GetTradable(const Record& goods);

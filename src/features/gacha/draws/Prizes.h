#pragma once
#include "engine/net/GSObject.h"
#include "features/gacha/show/GachaResultUITarget.h"
#include "ground/data/tables/items/GiftData.h"

#include <optional>
#include <vector>

/// The prizes in the reply to a gacha draw.
///     if (const auto prizes = Prizes::OfPaid(reply)) {
///         const auto cards = prizes->Cards(true);
///         const int mailed = prizes->TakeAll();
struct Prizes {
    std::vector<Record> goods;
    Record additional, bonus; // null if the reply has no such prize

    // These return nullopt if the reply has no prizes.
    static std::optional<Prizes> OfPaid(const Record& reply);
    static std::optional<Prizes> OfFree(const Record& reply);

    int Count() const { return static_cast<int>(goods.size()) + (additional ? 1 : 0); } // doesn't count the bonus

    // These add everything to the account, and return how many prizes went to the mailbox.
    int TakeAll() const;
    int TakeFree() const; // also shows the badge of the bag or the pets

    /// Input for the capsule machine. Both lists skip prizes that have no card.
    struct Shown {
        std::vector<GachaResultUITarget> targets;
        std::vector<bool> isTradables;
    };
    Shown Cards(bool useTierMode) const;
};

/// Reads goods from a reply that is already added to the account; nullopt for kinds that the animations can't show.
std::optional<GiftData> GiftIn(const GSObject& row);

/// Converts one record to a card; nullopt if the record has no card, such as an unknown item.
std::optional<GachaResultUITarget> GetTarget(const Record& goods, bool isBonus, bool useTierMode);
bool GetTradable(const Record& goods);

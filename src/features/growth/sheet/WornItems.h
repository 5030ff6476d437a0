#pragma once
#include "user/items/CharacterItemInfo.h"

#include <array>

/// The equipment that a character wears, as the nine slots of the character sheet show it.
struct WornItems {
    using Item = CharacterItemInfo::Item;
    static constexpr int Slots = 9;
    static const std::array<ITEM_POS, Slots> Positions; // by slot

    explicit WornItems(const CharacterItemInfo& items);
    std::array<Item, Slots> worn;  // null for an empty one
    std::array<Item, Slots> shown; // a weapon for two hands also fills the shield's slot
    /// Whether another worn piece is of the same set.
    std::array<bool, Slots> SetMarks() const;
};

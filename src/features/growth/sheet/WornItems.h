#pragma once
#include "user/items/CharacterItemInfo.h"

#include <array>

/// A character's equipment, in the order of the nine slots of the character sheet.
struct WornItems {
    using Item = CharacterItemInfo::Item;
    static constexpr int Slots = 9;
    static const std::array<ITEM_POS, Slots> Positions; // indexed by slot

    explicit WornItems(const CharacterItemInfo& items);
    std::array<Item, Slots> worn;  // null if the slot is empty
    std::array<Item, Slots> shown; // a two-handed weapon also appears in the shield's slot
    /// For each slot, whether the hero wears another item of the same set.
    std::array<bool, Slots> SetMarks() const;
};

#pragma once
#include <bitset>

class UserItemData;
class UserPetData;

/// Decides which items the select button of the bulk sale marks, depending on the checked boxes. It never marks items
/// that are better than the equipped ones.
struct SaleFilter {
    /// In the order of the checkboxes.
    enum ItemBox {
        N,
        R,
        SR,
        Weapon,
        Armor,
        Accessory,
        Costume,
        Consume,
        MonsterBookOrBingo,
        Puzzle,
        Material,
        Etc,
        IncludeTradeable,
        ItemBoxes
    };
    enum PetBox { Water = SR + 1, Fire, Wind, Earth, Dark, IncludeTradeablePets, PetBoxes };

    std::bitset<ItemBoxes> checked;
    bool Picks(const UserItemData& item) const;
    bool Picks(const UserPetData& pet) const;

private:
    bool PicksTier(const struct Tier* tier) const;
    bool PicksKind(const UserItemData& item) const;
};

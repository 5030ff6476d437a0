#pragma once
#include <bitset>

class UserItemData;
class UserPetData;

/// What the select button of the bulk sale picks, by the boxes that are checked: never what he had better wear.
struct SaleFilter {
    /// In the order of the boxes.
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

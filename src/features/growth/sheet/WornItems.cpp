/*
 * Sorts a character's equipped items into the slots of the character sheet. The constructor fills
 * worn first and derives shown from it; SetMarks uses worn alone, so a two-handed weapon isn't
 * counted twice.
 */
#include "features/growth/sheet/WornItems.h"

#include "ground/data/tables/items/ItemGameData.h"
#include "user/items/CanWear.h"
#include "user/items/UserItemData.h"

using enum ITEM_POS;

const std::array<ITEM_POS, WornItems::Slots> WornItems::Positions{HELMET,  SHIELD,   ARMOR, WEAPON, SHOES,
                                                                  EARRING, NECKLACE, RING,  GLOVES};
// Must match the index of SHIELD in Positions.
static constexpr int ShieldSlot = 1;

WornItems::WornItems(const CharacterItemInfo& items) {
    for (const Item& item : items.UserItemList()) {
        const auto slot = std::ranges::find(Positions, ITEM_POS{item->m_nItemPos()});
        // Items with a position outside Positions are skipped. If two items claim a slot, the
        // later one stays.
        if (item->IsEquipped() && item->IsEquipment() && slot != Positions.end()) worn[slot - Positions.begin()] = item;
    }
    shown = worn;
    for (const Item& item : worn)
        if (item && CommonUtil::CheckTwoHandedWeapon(*item->m_Data)) shown[ShieldSlot] = item;
}

std::array<bool, WornItems::Slots> WornItems::SetMarks() const {
    const auto setOf = [](const Item& item) { return item ? item->m_Data->m_nSetTableId : 0; };
    std::array<bool, Slots> marks{};
    for (int i = 0; i < Slots; i++)
        marks[i] = setOf(worn[i]) > 0 && std::ranges::count(worn, setOf(worn[i]), setOf) > 1;
    return marks;
}

/*
 * Mixes each item's serial number, count and position into one number, in list order, so that two
 * states can be compared without keeping a copy of the bag.
 */
#include "user/items/OwnBag.h"

#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

size_t OwnBagState() {
    const auto& items = OwnData().CharItemInfo.UserItemList();
    size_t mixed = items.size();
    for (const auto& item : items) {
        const size_t state = size_t{static_cast<uint16_t>(item->m_nItemCount)} << 8 | item->m_nItemPos();
        mixed = (mixed ^ static_cast<size_t>(item->m_nNo)) * 0x9E3779B97F4A7C15 + state;
    }
    return mixed;
}

#include "ground/data/tables/items/ItemBookGroup.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/Tier.h"

/// The tab for a plain material or keepsake; empty if it isn't in the book.
static std::string EtcTabOf(int id) {
    return id >= 30300 && id <= 30699 ? "0" : id / 1000 == 34 ? "1" : id / 1000 == 33 ? "2" : "";
}

void ItemBookDataGroup::Add(const ItemGameData* item) {
    m_ItemDataList.insert(std::ranges::upper_bound(m_ItemDataList, item->m_nItemGrade, {}, &ItemGameData::m_nItemGrade),
                          item);
    m_isVisible |= item->visable;
}

const ItemGameData* ItemBookDataGroup::GetLastItem() const {
    const auto last = std::find_if(m_ItemDataList.rbegin(), m_ItemDataList.rend(), std::mem_fn(&ItemGameData::visable));
    return last == m_ItemDataList.rend() ? nullptr : *last;
}

std::string ItemBookDataGroup::GetTabKey() const {
    const ItemGameData* item = GetFirstItem();
    if (!item) return "";
    return item->m_eItemBaseType == ItemBaseType::ITEM_ETC ? EtcTabOf(item->m_nId) : TextOf(item->m_nItemType);
}

void ItemBookGroup::Sort() {
    std::ranges::stable_sort(m_ItemBookList, {}, [](const ItemBookDataGroup* entry) -> std::array<int, 4> {
        const ItemGameData* item = entry->GetLastItem();
        if (!item) return {1};
        return {0, item->Tier->Key, item->ItemLevel, item->IsWeapon() ? item->m_nMaxValue : item->m_nMinValue};
    });
}

E_ITEMBOOK_GROUP ItemDataManager::CalcItemBookGroup(const ItemBookDataGroup& group) {
    using enum ItemBaseType;
    using Section = E_ITEMBOOK_GROUP;
    const ItemGameData* item = group.GetFirstItem();
    if (!item) return Section::NONE;
    switch (item->m_eItemBaseType) {
    case TWO_HAND_SWORD: case SPEAR: case TWO_SWORD: return Section::WARRIOR;
    case ONE_HAND_SWORD: case BLUNT_WEAPON: case KNUCKLES: case SHIELD: return Section::KNIGHT;
    case WAND: case SHORT_SWORD: case GUITAR: case ASSIST_EQUIP: return Section::MAGE;
    case BOW: case CROSS_BOW: case GUN: return Section::ARCHER;
    case HELMET: case ARMOR: case GLOVE: case SHOES: return Section::ARMOR;
    case NECKLACE: case RING: case EARRING: case PET_EQUIP_ITEM: return Section::ACCESSORY;
    case ITEM_ETC: return EtcTabOf(item->m_nId).empty() ? Section::NONE : Section::ETC;
    default: return item->m_nId >= 33000 && item->m_nId <= 34999 ? Section::ETC : Section::NONE;
    }
}

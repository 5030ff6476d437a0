#include "features/items/bag/ItemUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "ground/data/tables/sets/Tier.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

bool ItemUI::Util::FilterByTab(const UserItemData& item, TabType tab) {
    if (!item.m_Data) return false;
    switch (tab) {
    case TabType::EQUIP: return item.IsEquipment();
    case TabType::CONSUME: return item.m_Data->IsConsume();
    case TabType::ETC: return item.m_Data->IsETC();
    case TabType::COSTUME: return item.IsCostume();
    default: return false;
    }
}

int ItemUI::Util::Sort(const UserItemData& a, const UserItemData& b, SortType sort) {
    if (a.IsEquipped() != b.IsEquipped()) return a.IsEquipped() ? -1 : 1;
    if (a.IsEquipped()) return a.m_nItemPos() - b.m_nItemPos();

    const auto tier = [](const UserItemData& item) {
        return item.m_Data->Tier ? static_cast<int>(item.m_Data->Tier->Key) : 0;
    };
    const int byType = b.m_Data->m_nItemType - a.m_Data->m_nItemType, byTier = tier(b) - tier(a);
    const int byGrade = b.m_Data->m_nItemGrade - a.m_Data->m_nItemGrade, byId = a.m_nItemId() - b.m_nItemId();
    const int byAge = a.m_nNo == b.m_nNo ? 0 : a.m_nNo > b.m_nNo ? -1 : 1; // newest first
    const auto first = [](std::initializer_list<int> keys) {
        for (const int key : keys)
            if (key != 0) return key;
        return 0;
    };
    switch (sort) {
    case SortType::GET: return first({byType, byId, byAge});
    case SortType::TIER: return first({byTier, byGrade, byType, byAge});
    case SortType::TYPE: return first({byType, byTier, byGrade, byAge});
    }
    return 0;
}

ItemUI::Util::Slots ItemUI::Util::GetUserItemSlots(TabType tab, SortType sort, bool showSpecComparison,
                                                   const std::function<bool(const UserItemData&)>& isShown) {
    auto items = OwnData().CharItemInfo.UserItemList();
    std::erase_if(items, [&](const Item& item) { return (isShown && !isShown(*item)) || !FilterByTab(*item, tab); });
    std::ranges::stable_sort(items, [&](const Item& a, const Item& b) { return Sort(*a, *b, sort) < 0; });
    const UserItemSlot::ViewSetting look{.showEquipable = true,
                                         .showSpecComparison = showSpecComparison,
                                         .showEquiped = true,
                                         .showMegaphoneCooltime = true};
    Slots slots;
    for (const Item& item : items) slots.push_back(std::make_shared<UserItemSlot>(item, look));
    return slots;
}

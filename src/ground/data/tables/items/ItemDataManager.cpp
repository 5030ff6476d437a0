#include "ground/data/tables/items/ItemDataManager.h"

#include "engine/Clock.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/shops/CashShopDataManager.h"

TABLE_MANAGER(ItemDataManager);

using ItemList = ItemDataManager::ItemList;

/// The value for a key; if it is missing, null or an empty list.
template <class Map>
static const Map::mapped_type& At(const Map& map, typename Map::key_type key) {
    static const typename Map::mapped_type none{};
    const auto found = map.find(key);
    return found == map.end() ? none : found->second;
}

void ItemDataManager::ReadData(OrvaneDB& db) {
    const Records<ItemData_DB> rows = db.GameDB()->ReadSQLData<ItemData_DB>("ItemData");
    Report_Progress_Read(0.2f);
    PuzzleData.Read(db.GameDB());
    Report_Progress_Read(0.4f);
    ItemProbData.Read(db.GameDB(), "ItemProbTableData");
    Report_Progress_Read(0.6f);
    Records<ItemGameData> items(rows.size());
    for (const ItemData_DB& row : rows) items.Add() = ItemGameData(row);
    itemDataDic.Set(std::move(items));
    ClearDB();
    for (const ItemGameData& item : Items()) File(item);
    Report_Progress_Read(0.8f);
    BuildItemBook();
}

void ItemDataManager::ClearDB() {
    [](auto&... index) {
        (index.clear(), ...);
    }(itemDataByType, setDic, itemListByGroupId, puzzleItemDic, socialItemDic, appearanceItemDataDic, itemDropPlaceDic,
      MapDropItemList, m_CostumeSetList, ItemBookDataGroupDic, ItemBookGroupDic, ItemBookGroup_DetailDic);
}

void ItemDataManager::File(const ItemGameData& item) {
    itemDataByType[item.m_eItemBaseType].push_back(&item);
    if (const ItemType* type = item.m_nItemAppear != 0 ? item.m_eItemType() : nullptr)
        appearanceItemDataDic[type->appearanceGroup].emplace(item.m_nItemAppear, &item);
    if (item.m_eItemBaseType == ItemBaseType::ITEM_PUZZLE) puzzleItemDic.emplace(item.m_nGroupId, &item);
    if (item.m_eItemBaseType == ItemBaseType::SOCIAL_MOTION && !socialItemDic.emplace(item.m_nMinValue, &item).second)
        Debugs::LogError("Fatal Error! same key already exists!");
    if (item.m_group_id > 0) itemListByGroupId[item.m_group_id].push_back(&item);
    if (item.m_nSetTableId > 0) setDic[item.m_nSetTableId].push_back(&item);
}

void ItemDataManager::BuildItemBook() {
    std::vector<ItemBookDataGroup*> entries; // in table order
    for (const ItemGameData& item : Items()) {
        ItemBookDataGroup& entry = ItemBookDataGroupDic[item.m_nNameId];
        if (!entry.GetFirstItem()) entries.push_back(&entry);
        entry.Add(&item);
    }
    for (ItemBookDataGroup* entry : entries) {
        entry->m_eItemBookGroup = CalcItemBookGroup(*entry);
        if (entry->m_eItemBookGroup == E_ITEMBOOK_GROUP::NONE) continue;
        entry->m_strDicKey = TextOf(entry->m_eItemBookGroup) + "_" + entry->GetTabKey();
        ItemBookGroupDic[entry->m_eItemBookGroup].Add(entry);
        ItemBookGroup_DetailDic[entry->m_strDicKey].Add(entry);
    }
    for (auto& [key, tab] : ItemBookGroup_DetailDic) tab.Sort();
}

const ItemGameData* ItemDataManager::GetItemData(int item_id) const {
    const ItemGameData* item = itemDataDic.Find(item_id);
    if (!item && item_id > 0) Debugs::LogErrorFormat("ItemData를 찾을 수 없습니다. ID: {0}", item_id);
    return item;
}

const ItemGameData* ItemDataManager::GetItemData(int item_id, const std::function<void()>& onError) const {
    const ItemGameData* item = itemDataDic.Find(item_id);
    if (!item && onError) onError();
    return item;
}

const ItemGameData* ItemDataManager::GetItemDataByAppearance(AppearanceGroup group, int code) const {
    const ItemGameData* item = At(At(appearanceItemDataDic, group), code);
    if (!item) Debugs::LogErrorFormat("ItemData를 찾을 수 없습니다. AppearanceGroup: {0}, Code: {1}", group, code);
    return item;
}

const ItemGameData* ItemDataManager::GetPuzzleItemByPuzzleIndex(int index) const {
    const ItemGameData* item = At(puzzleItemDic, index);
    if (!item) Debugs::LogErrorFormat("ItemData를 찾을 수 없습니다. Index: {0}", index);
    return item;
}

const ItemGameData* ItemDataManager::GetSocialItem(int social_id) const {
    const ItemGameData* item = At(socialItemDic, social_id);
    if (!item) Debugs::LogErrorFormat("ItemData를 찾을 수 없습니다. socialmotion id: {0}", social_id);
    return item;
}

const ItemList& ItemDataManager::GetItemListBySetID(int setID) const {
    if (!setDic.contains(setID)) Debugs::LogErrorFormat("ItemData를 찾을 수 없습니다. SetID: {0}", setID);
    return At(setDic, setID);
}

const ItemList& ItemDataManager::GetItemListByGroupId(int groupId) const { return At(itemListByGroupId, groupId); }
const ItemList& ItemDataManager::GetItemByType(ItemBaseType type) const { return At(itemDataByType, type); }

ItemList ItemDataManager::GetItemByTypeAndGroup(ItemBaseType type, int group) const {
    ItemList items = GetItemByType(type);
    std::erase_if(items, [&](const ItemGameData* item) { return item->m_nGroupId != group; });
    return items;
}

int ItemDataManager::ValidEventTicketID(int seasonID) const {
    for (const ItemGameData* ticket : GetItemByType(ItemBaseType::EVENT_GACHA_TICKET))
        if (ticket->m_nMinValue == seasonID) return ticket->m_nId;
    return -1;
}

bool ItemDataManager::IsWeapon(ItemBaseType type) {
    return type >= ItemBaseType::ONE_HAND_SWORD && type <= ItemBaseType::GUN;
}
bool ItemDataManager::IsArmor(ItemBaseType type) {
    return type >= ItemBaseType::SHIELD && type <= ItemBaseType::EARRING;
}
bool ItemDataManager::IsCostume(ItemBaseType type) {
    using enum ItemBaseType;
    return (type >= COSTUME_UPPER && type <= COSTUME_WEAPON) || type == COSTUME_LOWER;
}

ItemList ItemDataManager::GetEtcItemList() const {
    return ItemsOfTypes([](ItemBaseType type) { return !IsWeapon(type) && !IsArmor(type) && !IsCostume(type); });
}

ItemList ItemDataManager::ItemsOfTypes(bool (*matches)(ItemBaseType)) const {
    ItemList items;
    for (const auto& [type, ofType] : itemDataByType)
        if (matches(type)) items.insert(items.end(), ofType.begin(), ofType.end());
    return items;
}

void ItemDataManager::MemorizeDropPlaceDic() {
    if (!MapDropItemList.empty()) return;
    const double start = Clock::RealTime();
    for (const ItemGameData& item : Items())
        for (const int mapIndex : item.m_DropMapIndex) {
            if (mapIndex == 0) continue;
            const auto none = [] {}; // places such as shops and draws aren't maps
            itemDropPlaceDic[item.m_nId].push_back(
                MapDataManager::Instance()->GetMAPData(mapIndex / 100, mapIndex % 100, none));
            MapDropItemList[mapIndex].push_back(&item);
        }
    const auto milliseconds = static_cast<int>((Clock::RealTime() - start) * 1000);
    Debugs::LogWarningFormat("MemorizeDropPlaceDic takes {0}ms", milliseconds);
}

const std::unordered_map<int, std::vector<const MAPDATA*>>& ItemDataManager::ItemDropPlaceDic() {
    MemorizeDropPlaceDic();
    return itemDropPlaceDic;
}

void ItemDataManager::MemorizeSetList() {
    if (!m_CostumeSetList.empty()) return;
    constexpr int costumeTab = 41;
    for (const CashShopData& product : CashShopDataManager::Instance()->GetCashShopDataList(costumeTab))
        if (const ItemGameData* item = GetItemData(product.drop_list_id))
            m_CostumeSetList[item->m_nSetTableId].push_back({item, &product});
}

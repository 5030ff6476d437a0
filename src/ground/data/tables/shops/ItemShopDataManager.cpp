/*
 * Loads the products of the NPC shops, links each to its item and finds them by id or by NPC. A
 * failed search is logged, but the caller still gets null or an empty range and must handle it.
 */
#include "ground/data/tables/shops/ItemShopDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/GiftType.h"

TABLE_MANAGER(ItemShopDataManager);

ItemShopData::PriceTag ItemShopData::Price() const {
    // The order decides if several prices are set: cash 0, elly 500 and buddy 20 give 500 gold.
    if (cash >= 1) return {GiftType::DIA, cash};
    if (elly >= 1) return {GiftType::GOLD, elly};
    if (buddy >= 1) return {GiftType::BUDDY_POINT, buddy};
    return {};
}

void ItemShopDataManager::ReadData(OrvaneDB& db) {
    Records<ItemShopData> rows = db.GameDB()->ReadSQLData<ItemShopData>();
    // The item pointers are looked up now, so ItemDataManager must be loaded before this table.
    for (ItemShopData& row : rows) row.ItemData = ItemDataManager::Instance()->GetItemData(row.item_id);
    lines.Set(std::move(rows));
    byNpc.Build(lines.Rows());
}

const ItemShopData* ItemShopDataManager::GetItemShopData(int id) const {
    const ItemShopData* line = lines.Find(id);
    if (!line) Debugs::LogErrorFormat("Cannot find ItemShopData. ID: {0}", id);
    return line;
}

RowRange<ItemShopData, int64_t> ItemShopDataManager::GetItemShopDataListByNPC(int npcID) const {
    const auto found = byNpc.All(npcID);
    if (found.empty()) Debugs::LogErrorFormat("Cannot find ItemShopData. NPC_ID: {0}", npcID);
    return found;
}

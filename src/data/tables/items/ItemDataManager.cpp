#include "data/tables/items/ItemDataManager.h"

#include "core/Debugs.h"
#include "data/tables/items/ItemData_DB.h"

TABLE_MANAGER(ItemDataManager);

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
    Report_Progress_Read(0.8f);
}

const ItemGameData* ItemDataManager::GetItemData(int item_id) const {
    const ItemGameData* item = itemDataDic.Find(item_id);
    if (!item && item_id > 0) Debugs::LogErrorFormat("ItemData를 찾을 수 없습니다. ID: {0}", item_id);
    return item;
}

/*
 * Loads the mileage shop's products and links each to its item, which is looked up by item_id on
 * every call.
 */
#include "ground/data/tables/dungeons/DungeonMileageShopDataManager.h"

#include "ground/data/tables/items/ItemDataManager.h"

TABLE_MANAGER(DungeonMileageShopDataManager);

const ItemGameData* DungeonMileageShopData::ItemData() const {
    return ItemDataManager::Instance()->GetItemData(item_id);
}

void DungeonMileageShopDataManager::ReadData(OrvaneDB& db) { rows.Read(db.GameDB()); }

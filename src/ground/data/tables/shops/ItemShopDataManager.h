/*
 * Keeps the NPC shop rows in one table, searched by product id, with an index by NPC over the same
 * rows. ReadData fills both, so call it before any search.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/shops/ItemShopData.h"

/// The products that NPCs sell. A failed search is logged.
class ItemShopDataManager : public OrvaneDataMono<ItemShopDataManager, eDataManagerType::ItemShopDataManager> {
public:
    const Records<ItemShopData>& ItemShopDataList() const { return lines.Rows(); }
    const ItemShopData* GetItemShopData(int id) const;
    RowRange<ItemShopData, int64_t> GetItemShopDataListByNPC(int npcID) const;
    void ReadData(OrvaneDB& db) override;

private:
    Table<&ItemShopData::id> lines;
    Index<&ItemShopData::npc_id> byNpc;
};

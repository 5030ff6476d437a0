#pragma once
#include "ground/data/db/Record.h"

struct ItemGameData;

/// A product of the shop for dungeon mileage. No window shows it.
struct DungeonMileageShopData {
    int id, npc_id, shop_type, page, item_order;
    std::string icon;
    int item_id, count, detail_desc_id, cash, elly, buddy;
    ALL_COLUMNS(id, npc_id, shop_type, page, item_order, icon, item_id, count, detail_desc_id, cash, elly, buddy)

    const ItemGameData* ItemData() const;
};

#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/db/Record.h"

struct GiftType;
struct ItemGameData;

enum class ShopType : int { None = 0, Nomal = 1, MarryGiftGroom = 2, MarryGiftBride = 3, WeddingDress = 4 };

/// A product that an NPC sells.
struct ItemShopData {
    int id, npc_id, shop_type, page, item_order, item_id, count, detail_desc_id;
    int cash, elly, buddy; // price in diamonds, gold or friendship points
    int job_limit;
    COLUMNS(id, npc_id, shop_type, page, item_order, item_id, count, detail_desc_id, cash, elly, buddy, job_limit)

    const ItemGameData* ItemData = nullptr; // set by ItemShopDataManager; null if there is no such item

    ::ShopType ShopType() const { return ::ShopType(shop_type); }
    bool IsWeddingGift() const {
        return ShopType() == ::ShopType::MarryGiftGroom || ShopType() == ::ShopType::MarryGiftBride;
    }
    struct PriceTag {
        const GiftType* currency = nullptr; // null: free
        int amount = 0;
    };
    PriceTag Price() const; // the first price if there are several
    JobBaseType JobLimit() const { return JobBaseType(job_limit); }
};

#pragma once
#include "engine/DateTime.h"
#include "features/shop/npc/ItemShopServices.h"
#include "user/goods/IOrvaneGoods.h"

/// Something that was sold lately, and what it costs to have it again.
struct RebuyProductData {
    std::shared_ptr<IOrvaneGoods> Data; // an item or a pet
    uint8_t ItemPos = 0;                // where it was kept
    int SellPrice = 0;
    DateTime SoldTime;
};

/// Buys back what the character sold: `ItemShopReBuyService().RequestList(...)`. A window can hold either kind as this.
class ShopReBuyService {
public:
    /// The callback gets what was sold first as the first; nothing after a refusal.
    void RequestList(std::function<void(std::vector<RebuyProductData>)> callback) const;
    /// Without room it says so, and with too little gold it leads to the ways to earn some; then `then` isn't called.
    void ReBuyItem(const RebuyProductData& product, TradeAnswer then) const;

protected:
    explicit ShopReBuyService(E_GIFT_TYPE kind) : kind(kind) {}
    E_GIFT_TYPE kind;
};

struct ItemShopReBuyService : ShopReBuyService {
    ItemShopReBuyService() : ShopReBuyService(E_GIFT_TYPE::ITEM) {}
};

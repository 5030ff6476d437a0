#pragma once
#include "engine/DateTime.h"
#include "features/shop/npc/ItemShopServices.h"
#include "user/goods/IOrvaneGoods.h"

/// Something that the player sold recently, and the price to buy it back.
struct RebuyProductData {
    std::shared_ptr<IOrvaneGoods> Data; // an item or a pet
    uint8_t ItemPos = 0;                // the slot it was in
    int SellPrice = 0;
    DateTime SoldTime;
};

/// Buys back what the player sold, for example `ItemShopReBuyService().RequestList(...)`. This base class lets a window
/// hold either the item or the pet service.
class ShopReBuyService {
public:
    /// Passes the callback the sold goods, oldest first; an empty list if the request was refused.
    void RequestList(std::function<void(std::vector<RebuyProductData>)> callback) const;
    /// If the bag is full, tells the player; if there is too little gold, shows ways to earn some. `then` isn't called
    /// in either case.
    void ReBuyItem(const RebuyProductData& product, TradeAnswer then) const;

protected:
    explicit ShopReBuyService(E_GIFT_TYPE kind) : kind(kind) {}
    E_GIFT_TYPE kind;
};

struct ItemShopReBuyService : ShopReBuyService {
    ItemShopReBuyService() : ShopReBuyService(E_GIFT_TYPE::ITEM) {}
};

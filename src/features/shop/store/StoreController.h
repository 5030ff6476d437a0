#pragma once
#include "features/shop/purchase/PurchaseException.h"
#include "user/services/AppStore.h"
#include "user/services/IapPrice.h"

/// The operations of an app store that purchases with real money need. The promises are rejected with a
/// PurchaseException.
class IStoreController {
public:
    struct Inventory {
        std::vector<GooglePurchase> purchases; // paid, but not consumed
        std::vector<StoreProductPrice> prices;
    };
    virtual ~IStoreController() = default;
    virtual Promise<> Initialize() = 0;
    virtual Promise<Inventory> QueryInventory(const std::vector<std::string>& productNames) = 0;
    // resolved when the player has paid
    virtual Promise<GooglePurchase> Purchase(const CashShopData& product, const std::string& payload) = 0;
    virtual Promise<std::string> Consume(const CashShopData& product) = 0; // resolves to the id of the consumed product
};

/// Used by the game. Also keeps each purchase in a file until it is consumed.
class AndroidGooglePlayController : public IStoreController {
public:
    Promise<> Initialize() override;
    Promise<Inventory> QueryInventory(const std::vector<std::string>& productNames) override;
    Promise<GooglePurchase> Purchase(const CashShopData& product, const std::string& payload) override;
    Promise<std::string> Consume(const CashShopData& product) override;
};

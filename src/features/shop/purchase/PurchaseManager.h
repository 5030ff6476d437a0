#pragma once
#include "features/shop/purchase/RealCashShop.h"
#include "features/shop/store/StoreController.h"
#include "ground/core/Singleton.h"

#include <set>

/// Whether a product can be bought, or has been paid for but not granted yet.
enum class ProductPurchaseState : int { Purchasable = 0, NeedSyncPurchase = 1, Waiting = 2 };

/// Handles purchases through the app store, from the first check until the store has consumed them. The promises are
/// rejected with a PurchaseException. A payment stays in the store, and in the list here, until the game server has
/// replied.
class PurchaseManager : public SingletonGameObject<PurchaseManager> {
public:
    static bool SellsForMoney(); // whether this edition sells anything for real money

    enum class InitState : int { None = 0, Success = 1, Fail = 2 };
    InitState State() const { return state; }
    /// Whether the store is available and no operation is in progress. Check this before Purchase and
    /// ResolveNotConsumedPurchase.
    bool IsEnable() const { return state == InitState::Success && !IsWorking(); }
    bool IsWorking() const { return operations > 0; }

    Promise<> Initialize();
    Promise<std::shared_ptr<IapPriceRepository>> CreateIapPriceAndLoadNotConsumedPurchases();
    Promise<IStoreController::Inventory> QueryInventory(const std::vector<std::string>& productNames);

    Promise<> Purchase(const CashShopData& product, bool skipCheckLimitCount);

    // Earlier payments.

    ProductPurchaseState GetProductPurchaseState(const CashShopData& product) const;
    // null if there is no such purchase
    const GooglePurchase* GetNotConsumedPurchase(const CashShopData& product) const;
    bool IsNotConsumed(const CashShopData& product) const { return GetNotConsumedPurchase(product) != nullptr; }
    std::vector<GooglePurchase> GetNotConsumedPurchases(const std::vector<const CashShopData*>& products) const;
    /// Asks the server to grant the goods of an earlier payment.
    Promise<> ResolveNotConsumedPurchase(const CashShopData& product);

private:
    template <class T>
    Promise<T> Locked(const Promise<T>& operation) {
        operations++;
        return operation.Finally(this, [this] { operations--; });
    }
    Promise<GooglePurchase> Pay(const CashShopData& product, const std::string& payload);
    Promise<GooglePurchase> FindCharged(const CashShopData& product, const Failure& failure);
    Promise<> GrantAndConsume(const CashShopData& product, const GooglePurchase& purchase, int limitedIndex);
    Promise<> Consume(const CashShopData& product);
    void TakeNotConsumed(std::vector<GooglePurchase> listed);
    bool RemoveInNotConsumedPurchase(const std::string& productId);
    void RefreshUnconsumedProducts(bool resetAll);
    void ConsumeGranted();

    const std::shared_ptr<IStoreController> storeController = std::make_shared<AndroidGooglePlayController>();
    std::vector<GooglePurchase> notConsumedPurchases;
    // purchase tokens since the app started, because a reply from the store may be outdated
    std::set<std::string> paid, granted, consumed;
    InitState state = InitState::None;
    int operations = 0;
    RequestGuard guard;
};

namespace PurchaseManagerHelper {
std::string GetcText(ProductPurchaseState state); // label of the button that buys the product or has it credited
} // namespace PurchaseManagerHelper

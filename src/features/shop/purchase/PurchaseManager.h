#pragma once
#include "features/shop/purchase/RealCashShop.h"
#include "features/shop/store/StoreController.h"
#include "ground/core/Singleton.h"

#include <set>

/// Whether a product can be paid for, or was, without having been granted yet.
enum class ProductPurchaseState : int { Purchasable = 0, NeedSyncPurchase = 1, Waiting = 2 };

/// Buying through the app store, from the first check to the end of the payment there. Its promises are rejected with a
/// PurchaseException. What was paid stays with the store, and on the list here, until the game server has answered.
class PurchaseManager : public SingletonGameObject<PurchaseManager> {
public:
    static bool SellsForMoney(); // anything, in this edition

    enum class InitState : int { None = 0, Success = 1, Fail = 2 };
    InitState State() const { return state; }
    /// Whether the store is there and nothing is under way. Ask before Purchase and ResolveNotConsumedPurchase.
    bool IsEnable() const { return state == InitState::Success && !IsWorking(); }
    bool IsWorking() const { return operations > 0; }

    Promise<> Initialize();
    Promise<std::shared_ptr<IapPriceRepository>> CreateIapPriceAndLoadNotConsumedPurchases();
    Promise<IStoreController::Inventory> QueryInventory(const std::vector<std::string>& productNames);

    Promise<> Purchase(const CashShopData& product, bool skipCheckLimitCount);

    // Purchases that were paid for earlier.

    ProductPurchaseState GetProductPurchaseState(const CashShopData& product) const;
    const GooglePurchase* GetNotConsumedPurchase(const CashShopData& product) const; // null without one
    bool IsNotConsumed(const CashShopData& product) const { return GetNotConsumedPurchase(product) != nullptr; }
    std::vector<GooglePurchase> GetNotConsumedPurchases(const std::vector<const CashShopData*>& products) const;
    /// Has the server grant what was paid for.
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
    std::set<std::string> paid, granted, consumed; // the tokens of this run; an answer of the store may be older
    InitState state = InitState::None;
    int operations = 0;
    RequestGuard guard;
};

namespace PurchaseManagerHelper {
std::string GetcText(ProductPurchaseState state); // of the button that buys or grants
} // namespace PurchaseManagerHelper

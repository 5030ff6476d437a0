#pragma once
#include "engine/Pending.h"
#include "engine/Promise.h"
#include "features/shop/purchase/IapPrice.h"
#include "features/shop/purchase/PurchaseException.h"
#include "ground/core/Singleton.h"

/// Whether a product can be paid for, or was, without having been granted yet.
enum class ProductPurchaseState : int { Purchasable = 0, NeedSyncPurchase = 1, Waiting = 2 };

/// Buying through the app store. The promises are rejected with a PurchaseException.
class PurchaseManager : public SingletonGameObject<PurchaseManager> {
public:
    void Initialize(std::function<void()> onDone) { PENDING("the app store"); }
    void CreateIapPriceAndLoadNotConsumedPurchases(std::function<void(std::shared_ptr<IapPriceRepository>)> onDone) {
        PENDING("the app store");
    }

    bool IsEnable() const { return PENDING("the app store", true); }
    ProductPurchaseState GetProductPurchaseState(const CashShopData&) const {
        return PENDING("the app store", ProductPurchaseState::Purchasable);
    }
    Promise<> Purchase(const CashShopData&, bool skipCheckLimitCount) {
        return PENDING("the app store", Promise<>::Rejected(PurchaseException(PurchaseError::FailPurchase)));
    }
    /// Has the server grant what was paid for earlier.
    Promise<> ResolveNotConsumedPurchase(const CashShopData&) {
        return PENDING("the app store", Promise<>::Rejected(PurchaseException(PurchaseError::FailPurchase)));
    }
};

namespace PurchaseManagerHelper {
std::string GetcText(ProductPurchaseState state); // of the button that buys or grants
} // namespace PurchaseManagerHelper

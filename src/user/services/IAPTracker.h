#pragma once
#include "engine/Ref.h"

struct StoreProduct;

/// Watches the app store. When a purchase is consumed, it passes the store's data about the product to a callback.
class IAPTracker : public Mortal {
public:
    using OnPurchaseIAPEvent = std::function<void(const StoreProduct& product)>;
    explicit IAPTracker(OnPurchaseIAPEvent onPurchaseIAPEvent);
    ~IAPTracker();

private:
    void RequestIAPDataList(); // called after the tables have been loaded
    void BroadcastTracking(const std::string& productID) const;
    std::vector<StoreProduct> productList;
    OnPurchaseIAPEvent onPurchaseIAPEvent;
};

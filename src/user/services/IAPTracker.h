#pragma once
#include "engine/Ref.h"

struct StoreProduct;

/// Watches the app store: when a purchase is consumed, it hands over what the store knows of that product.
class IAPTracker : public Mortal {
public:
    using OnPurchaseIAPEvent = std::function<void(const StoreProduct& product)>;
    explicit IAPTracker(OnPurchaseIAPEvent onPurchaseIAPEvent);
    ~IAPTracker();

private:
    void RequestIAPDataList(); // after the tables have been read
    void BroadcastTracking(const std::string& productID) const;
    std::vector<StoreProduct> productList;
    OnPurchaseIAPEvent onPurchaseIAPEvent;
};

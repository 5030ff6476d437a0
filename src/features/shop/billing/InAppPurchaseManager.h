#pragma once
#include "features/shop/billing/BillingSys.h"
#include "ground/core/Singleton.h"
#include "ground/net/AnswerLock.h"

/// Runs the task chains. Its operations do nothing without a billing system, and the game currently sets none.
class InAppPurchaseManager : public SingletonGameObject<InAppPurchaseManager> {
public:
    void SetBillingSystem(std::unique_ptr<IBillingSys> system);
    bool IsIAPValid() const { return initializationResult && processing.IsOpen(); }
    void PurchaseCashItem(const CashShopData& product, IBillingSys::OnEnd callback);
    void InAppPurchaseLoad(IBillingSys::OnEnd callback); // payments of an earlier run that weren't granted
    void QueryAllProducts(std::function<void(bool)> callback);
    void StopBillingSystem();

private:
    std::unique_ptr<IBillingSys> billingSystem;
    bool initializationResult = false;
    AnswerLock processing; // held by the billing system's callback
};

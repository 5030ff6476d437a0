#pragma once
#include "features/shop/billing/BillingSys.h"
#include "ground/core/Singleton.h"
#include "ground/net/AnswerLock.h"

/// Runs the chains. Without a billing system, and the game gives it none, its operations do nothing.
class InAppPurchaseManager : public SingletonGameObject<InAppPurchaseManager> {
public:
    void SetBillingSystem(std::unique_ptr<IBillingSys> system);
    bool IsIAPValid() const { return initializationResult && processing.IsOpen(); }
    void PurchaseCashItem(const CashShopData& product, IBillingSys::OnEnd callback);
    void InAppPurchaseLoad(IBillingSys::OnEnd callback); // what an earlier run has left unpaid
    void QueryAllProducts(std::function<void(bool)> callback);
    void StopBillingSystem();

private:
    std::unique_ptr<IBillingSys> billingSystem;
    bool initializationResult = false;
    AnswerLock processing; // held by what the billing system is to call at the end
};

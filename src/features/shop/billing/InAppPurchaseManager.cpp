#include "features/shop/billing/InAppPurchaseManager.h"

#include "engine/Clock.h"
#include "ground/core/Debugs.h"

COMPONENT(InAppPurchaseManager);

void InAppPurchaseManager::SetBillingSystem(std::unique_ptr<IBillingSys> system) {
    billingSystem = std::move(system);
    initializationResult = false;
    processing.Open();
    billingSystem->Init([this](bool isThere) { initializationResult = isThere; });
}

void InAppPurchaseManager::PurchaseCashItem(const CashShopData& product, IBillingSys::OnEnd callback) {
    if (!billingSystem || !IsIAPValid()) return;
    billingSystem->PurchaseProduct(product, [=, this, key = processing.Close()](const IAPReuslt& result) {
        processing.Open();
        callback(result);
    });
}

void InAppPurchaseManager::InAppPurchaseLoad(IBillingSys::OnEnd callback) {
    if (!billingSystem || !IsIAPValid()) return;
    billingSystem->HandleUnpayedProducts([=, this, key = processing.Close()](const IAPReuslt& result) {
        processing.Open();
        callback(result);
    });
}

void InAppPurchaseManager::QueryAllProducts(std::function<void(bool)> callback) {
    if (!billingSystem || !IsIAPValid()) return;
    const auto prices = IapPriceRepository::Create();
    const double start = Clock::RealTime();
    billingSystem->QueryAllProducts(prices, [=, this, key = processing.Close()](bool isDone) {
        processing.Open();
        Debugs::Log(Format("Query All SKUs Duration:{0} seconds", Clock::RealTime() - start));
        Debugs::Log(prices->ToString());
        if (isDone) IapPrice::InitPriceService(prices);
        callback(isDone);
    });
}

void InAppPurchaseManager::StopBillingSystem() {
    if (billingSystem) billingSystem->Stop();
    processing.Open();
}

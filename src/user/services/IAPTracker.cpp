/*
 * Loads the store's product data once the tables are ready, and looks up each consumed purchase in
 * it by product ID. The match goes to the callback given to the constructor.
 */
#include "user/services/IAPTracker.h"

#include "ground/core/Debugs.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "user/services/AppStore.h"

IAPTracker::IAPTracker(OnPurchaseIAPEvent onPurchaseIAPEvent) : onPurchaseIAPEvent(std::move(onPurchaseIAPEvent)) {
    if (const auto tables = OrvaneDataManager::Instance())
        tables->OnDBReadComplete.Add(this, &IAPTracker::RequestIAPDataList);
    AppStore::Instance().OnConsumed.Add(
        this, [this](const GooglePurchase& purchase) { BroadcastTracking(purchase.productId); });
}

// Defined here because the header only declares StoreProduct, and destroying the list needs the
// whole type.
IAPTracker::~IAPTracker() = default;

void IAPTracker::RequestIAPDataList() {
    std::vector<std::string> ids;
    for (const CashShopData& each : CashShopDataManager::Instance()->CashShopDataList())
        if (!each.google_product_id.empty()) ids.push_back(each.google_product_id);
    // Each answer replaces the whole list; a failed query leaves the old one.
    const auto keep = [this](const StoreInventory& inventory) { productList = inventory.products; };
    AppStore::Instance().QueryInventory(ids).Then(this, keep).Catch(this, [](const Failure& failure) {
        Debugs::Log("The store tells no prices: " + failure.Message());
    });
}

void IAPTracker::BroadcastTracking(const std::string& productID) const {
    if (!onPurchaseIAPEvent) return;
    const auto product = std::ranges::find(productList, productID, &StoreProduct::productId);
    // A purchase consumed before the store has answered ends here too: it is logged and not
    // reported.
    if (product == productList.end()) return Debugs::LogError("상품 목록이 없습니다: productID = " + productID);
    onPurchaseIAPEvent(*product);
}

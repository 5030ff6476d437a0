/*
 * Reports one payment to two trackers: InAppTracker is skipped while no price repository is
 * loaded, whereas AppsFlyer is told regardless, with the price from IapPrice.
 */
#include "features/shop/purchase/PurchaseReport.h"

#include "engine/Format.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/IapPrice.h"
#include "user/services/InAppTracker.h"

void ReportPurchase(const CashShopData& product, const GooglePurchase& purchase) {
    if (const auto prices = IapPrice::Repository()) InAppTracker::PurchaseGooglePlay(product, *prices, purchase);
    const StoreProductPrice price = IapPrice::ToStoreProductPrice(product);
    AppsFlyerPlugin::Purchase(price.currencyCode, TextOf(product.id), price.productId, static_cast<float>(price.price),
                              1);
}

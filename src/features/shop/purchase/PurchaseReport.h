#pragma once

struct CashShopData;
struct GooglePurchase;

/// Tells the tracking services of what has been paid for in the app store.
void ReportPurchase(const CashShopData& product, const GooglePurchase& purchase);

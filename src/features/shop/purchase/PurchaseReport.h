#pragma once

struct CashShopData;
struct GooglePurchase;

/// Reports a payment in the app store to the tracking services.
void ReportPurchase(const CashShopData& product, const GooglePurchase& purchase);

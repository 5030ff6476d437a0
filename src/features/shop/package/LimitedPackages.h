#pragma once
#include "engine/DateTime.h"
#include "engine/Promise.h"
#include "features/shop/purchase/PurchaseManager.h"

/// A product that the server offers to this account for a limited time.
struct LimitedPackage {
    int LimitedIndex = -1; // of the offer; -1 for one that is paid for, and may have ended since
    int CashShopID = 0;
    DateTime LimitTime; // by the server's clock
    bool IsSoldOut = false;
    ProductPurchaseState PurchaseState = ProductPurchaseState::Purchasable;
};

namespace LimitedPackageService {
/// Rejected with CannotRequestException if the request isn't sent, else with a PurchaseException.
Promise<std::vector<LimitedPackage>> GetLimitedPackages(RequestGuard& guard);
} // namespace LimitedPackageService

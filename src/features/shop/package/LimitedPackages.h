#pragma once
#include "engine/DateTime.h"
#include "engine/Promise.h"
#include "features/shop/purchase/PurchaseManager.h"

/// A product that the server offers to this account for a limited time.
struct LimitedPackage {
    int LimitedIndex = -1; // index of the offer; -1 if already paid for, even if the offer has ended
    int CashShopID = 0;
    DateTime LimitTime; // in server time
    bool IsSoldOut = false;
    ProductPurchaseState PurchaseState = ProductPurchaseState::Purchasable;
};

namespace LimitedPackageService {
/// Rejected with CannotRequestException if the request can't be sent, or else with a PurchaseException.
Promise<std::vector<LimitedPackage>> GetLimitedPackages(RequestGuard& guard);
} // namespace LimitedPackageService

#pragma once
#include "engine/Promise.h"
#include "ground/net/RequestGuard.h"

struct CashShopData;

/// The steps before a payment. The promises are rejected with a PurchaseException.
namespace PaymentOrder {

/// Resolved if the limits of the account and the hero allow another purchase of this product.
Promise<> CheckLimit(const CashShopData& product, bool skipCheckLimitCount);
/// A text that the game server later expects in the store's receipt.
Promise<std::string> RequestPayload(RequestGuard& guard, const CashShopData& product);
/// The index of the limited-time offer; -1 if the product isn't one.
Promise<int> RequestLimitedPackageIfNeeded(RequestGuard& guard, const CashShopData& product);

} // namespace PaymentOrder

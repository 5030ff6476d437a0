#pragma once
#include "engine/Promise.h"
#include "ground/net/RequestGuard.h"

struct CashShopData;

/// What comes before a payment. The promises are rejected with a PurchaseException.
namespace PaymentOrder {

/// Whether the account, or the character, may buy one more.
Promise<> CheckLimit(const CashShopData& product, bool skipCheckLimitCount);
/// What the game server wants to find in the store's receipt.
Promise<std::string> RequestPayload(RequestGuard& guard, const CashShopData& product);
/// The offer's index; -1 for what isn't offered for a limited time.
Promise<int> RequestLimitedPackageIfNeeded(RequestGuard& guard, const CashShopData& product);

} // namespace PaymentOrder

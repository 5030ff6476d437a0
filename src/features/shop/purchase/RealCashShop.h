#pragma once
#include "engine/Promise.h"
#include "ground/core/ValueSets.h"
#include "ground/net/RequestGuard.h"

enum class PurchaseError : int;

/// The game server grants what a store was paid for.
namespace RealCashShop {

struct Payment {
    int product = 0;
    eStoreType store{};
    std::string storeProductId, receipt, signature;
    int limitedIndex = -1; // of the limited offer, if it is one
};
/// Rejected with FailRealCashShop and the server's code, or with FailToSendProtocol if no answer came. What is granted
/// reaches the account whoever waits.
Promise<> RequestGrant(RequestGuard& guard, const Payment& payment);
/// Whether the server has done with a payment, so that the store may forget it: it was granted, now or earlier, or
/// taken back.
bool IsDone(const Failure& refusal);

/// One request of the purchase flow. A refusal rejects it with that error and the server's code.
Promise<Record> Ask(RequestGuard& guard, const Protocol* command, const Record& payload, PurchaseError refusal,
                    std::function<void(const Record& reply)> toAccount = {});

} // namespace RealCashShop

#pragma once
#include "engine/Promise.h"
#include "ground/core/ValueSets.h"
#include "ground/net/RequestGuard.h"

enum class PurchaseError : int;

/// Asks the game server to grant goods that were paid for in a store.
namespace RealCashShop {

struct Payment {
    int product = 0;
    eStoreType store{};
    std::string storeProductId, receipt, signature;
    int limitedIndex = -1; // index of the limited-time offer, or -1
};
/// Rejected with FailRealCashShop and the server's code, or with FailToSendProtocol if there was no reply. The account
/// receives the goods even if the caller no longer exists.
Promise<> RequestGrant(RequestGuard& guard, const Payment& payment);
/// Whether the server is finished with a payment, so that the store may consume it: the goods were granted, now or
/// earlier, or the payment was cancelled.
bool IsDone(const Failure& refusal);

/// Sends a request of the purchase process. If the server refuses it, the promise is rejected with `refusal` and the
/// server's code.
Promise<Record> Ask(RequestGuard& guard, const Protocol* command, const Record& payload, PurchaseError refusal,
                    std::function<void(const Record& reply)> toAccount = {});

} // namespace RealCashShop

#pragma once
#include <stdexcept>
#include <string>

struct ResultCode;

enum class PurchaseError : int {
    Success = 0,
    ExceedLimitCount = 1,
    ExceedBudget = 2, // the player has already been told
    ExpiredLimitedPackage = 3,
    FailInitialize = 4,
    FailRealCashShop = 5, // the game server refused; RCode has the reason
    FailToSendProtocol = 6,
    FailWithRCode = 7,
    FailQueryInventory = 8,
    FailPurchase = 9,
    CancelPurchase = 10,
    FailConsume = 11,
    NotExistInNotConsumedPurchase = 12,
    WaitingState = 13, // the store hasn't completed the payment yet
    Error = 100,
};

/// Why a payment with real money failed; what() returns the store's message, if any.
struct PurchaseException : std::runtime_error {
    explicit PurchaseException(PurchaseError error, const std::string& message = {}, const ResultCode* RCode = nullptr)
        : std::runtime_error(message), error(error), RCode(RCode) {}
    PurchaseError error;
    const ResultCode* RCode; // null if the server didn't reply
};

#pragma once
#include "engine/Promise.h"

struct CashShopData;

/// Real money in a shop's window: pays for a product, or has one credited that is paid for already, and tells the
/// player how it went. Make it a member of the window:
///     Checkout checkout{[this](bool isBusy) { mask->SetActive(isBusy); },
///                       [this](const CashShopData& product, bool isGranted) { Repaint(); }};
class Checkout : public Mortal {
public:
    using OnEnd = std::function<void(const CashShopData& product, bool isGranted)>;
    /// `onEnd` runs before the player is told.
    Checkout(std::function<void(bool isBusy)> setBusy, OnEnd onEnd)
        : setBusy(std::move(setBusy)), onEnd(std::move(onEnd)) {}

    /// Whether anything can be paid for just now. If not, the player is told why.
    static bool IsOpen();
    bool IsBusy() const { return payment.Pending(); }
    void Buy(const CashShopData& product, bool skipCheckLimitCount = false);
    void Credit(const CashShopData& product);

private:
    void Run(const CashShopData& product, const Promise<>& begun, void (*thank)(const CashShopData& product));
    void End(const CashShopData& product, bool isGranted);

    std::function<void(bool)> setBusy;
    OnEnd onEnd;
    Promise<> payment = Promise<>::Resolved(); // the last one
};

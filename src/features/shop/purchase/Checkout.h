#pragma once
#include "engine/Promise.h"

struct CashShopData;

/// Lets a shop window take real money: pays for a product, or has an already paid one credited, and tells the player
/// the result. Make it a member of the window:
///     Checkout checkout{[this](bool isBusy) { mask->SetActive(isBusy); },
///                       [this](const CashShopData& product, bool isGranted) { Repaint(); }};
class Checkout : public Mortal {
public:
    using OnEnd = std::function<void(const CashShopData& product, bool isGranted)>;
    /// `onEnd` is called before the player sees the result.
    Checkout(std::function<void(bool isBusy)> setBusy, OnEnd onEnd)
        : setBusy(std::move(setBusy)), onEnd(std::move(onEnd)) {}

    /// Whether payments are possible now. If not, tells the player why.
    static bool IsOpen();
    bool IsBusy() const { return payment.Pending(); }
    void Buy(const CashShopData& product, bool skipCheckLimitCount = false);
    void Credit(const CashShopData& product);

private:
    void Run(const CashShopData& product, const Promise<>& begun, void (*thank)(const CashShopData& product));
    void End(const CashShopData& product, bool isGranted);

    std::function<void(bool)> setBusy;
    OnEnd onEnd;
    Promise<> payment = Promise<>::Resolved(); // the latest payment
};

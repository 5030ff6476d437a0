#pragma once
#include "engine/Component.h"
#include "features/shop/purchase/Checkout.h"

class PackageShopUI;

/// The contents of a tab in the package shop. Also pays for packages, and keeps the window open during the payment.
class PackageShopContents : public Component {
public:
    void Init(PackageShopUI& parentUI); // called when the tab is first opened
    virtual void TurnOn();
    void TurnOff() { Object().SetActive(false); }
    virtual void Repaint() = 0; // shows the current state of the account and the store
    bool IsBlocked() const { return blockVal; }

protected:
    virtual void Build() = 0;
    void SetBlock(bool block);
    virtual void OnGranted(const CashShopData&) {}

    Ref<PackageShopUI> parentUI;
    Checkout checkout{[this](bool isBusy) { SetBlock(isBusy); },
                      [this](const CashShopData& product, bool isGranted) {
                          if (isGranted) OnGranted(product);
                          Repaint();
                      }};

private:
    bool blockVal = false;
};

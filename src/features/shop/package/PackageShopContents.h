#pragma once
#include "engine/Component.h"

class PackageShopUI;
struct CashShopData;

/// What a tab of the package shop shows. It pays for packages, and keeps the window open meanwhile.
class PackageShopContents : public Component {
public:
    void Init(PackageShopUI& parentUI); // when the tab is first opened
    virtual void TurnOn();
    void TurnOff() { Object().SetActive(false); }
    virtual void Repaint() = 0; // from the state of the account and the store
    bool IsBlocked() const { return blockVal; }

protected:
    virtual void Build() = 0;
    void SetBlock(bool block);
    /// Pays for a product, or has one credited that is paid for already. Both tell the player how it went.
    void Purchase(const CashShopData& product, bool skipCheckLimitCount);
    void SyncPurchase(const CashShopData& product);
    virtual void OnGranted(const CashShopData&) {}
    virtual std::string NameOf(const CashShopData& product) const;

    Ref<PackageShopUI> parentUI;

private:
    void End(const Failure* failure, const CashShopData& product, bool isSync);
    bool blockVal = false;
};

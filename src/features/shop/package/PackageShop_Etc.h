#pragma once
#include "features/shop/cash/CashShopGoodsTemplate.h"
#include "features/shop/package/PackageShopContents.h"
#include "user/account/AccountLimitInfo.h"

/// The packages that give all at once: the ordinary ones, or those that are offered for a limited time.
class PackageShop_Etc : public PackageShopContents {
public:
    bool isLimited = false;
    Ref<WrapContent> scroll;
    void Repaint() override;
    void NameFields(Fields& f) override;

protected:
    void Build() override;
    void OnGranted(const CashShopData& product) override;

private:
    std::vector<const CashShopData*> GetItems() const;
    CashShopItemViewData Show(const CashShopData& product);
    void OnClickBuyBtn(const CashShopData& product);
    void OpenDetail(const CashShopData& product, std::function<void()> purchase);
    void OpenTheFirstToEnd();
    IWrapContentHelper<CashShopGoodsTemplate, CashShopItemViewData> goods;
    const AccountLimitInfo::Counts* bought = nullptr; // the live table, once it is loaded
    bool isFirstInit = true;
};

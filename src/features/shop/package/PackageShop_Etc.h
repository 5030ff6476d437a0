#pragma once
#include "features/shop/cash/CashShopGoodsTemplate.h"
#include "features/shop/package/PackageShopContents.h"
#include "user/account/AccountLimitInfo.h"

/// Packages whose contents are all delivered together: either the ordinary ones or the limited-time offers.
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
    // the account's purchase counts, which stay up to date; null until loaded
    const AccountLimitInfo::Counts* bought = nullptr;
    bool isFirstInit = true;
};

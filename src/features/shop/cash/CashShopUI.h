#pragma once
#include "features/shop/cash/CashShopGoodsTemplate.h"
#include "features/shop/purchase/Checkout.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/requests/CashShopService.h"
#include "user/requests/IShop.h"

class Kit2dUIToggleButtonGroup;

/// The cash shop: a tab for each kind of product, and one for the payment history.
///     CashShopService::Open(ShopTabType::CashShop_Gold);
class CashShopUI : public OrvaneUIWindow, public IShop {
public:
    /// The tabs that this edition has.
    struct Setting : UISetting<UISettingType::CashShop> {
        bool showDiaTab = true, showGoldTab = true, showKeyTab = true, showBuffTab = true, showDyeTab = true,
             showPotionTab = true, showMileageTab = true, showFriendTab = true;
        void NameFields(Fields& f);
    };

    Ref<Kit2dUIToggleButtonGroup> goodsTypeTab;
    Ref<WrapContent> goodsScroll;
    Ref<SceneObject> goodsScrollArrow; // shown while there are more goods below
    Ref<SceneObject> billingSysMask;
    Ref<SceneObject> webShopGoods; // replaces diamonds in editions where the publisher's web shop sells them

    void ChangeShop(ShopTabType tabType) override; // ignores tabs of other shops
    void GoToTab(ShopTabType tabType);

    void OnBuyButtonClicked(const CashShopData& product);

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void CloseProcess();
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    bool IsBusy() const { return isLoading || !guard.IsOpen() || checkout.IsBusy(); }
    bool HasTab(ShopTabType tab) const;
    void SetUp(); // called once
    void Load();
    void FailToLoad();
    void OnTabChanged();
    void ShowGoodsList();
    void CloseBillingHistory();
    void OpenWarnningDetail();
    void OpenWebShop();
    Ref<SceneObject> warning; // goods bought with real money arrive by mail

    // CashShopPurchases.cpp
    void StartBuyingProcess(const CashShopData& product);
    void AddNewRemainTime(const CashShopData& product);

    RequestGuard guard;
    Checkout checkout{[this](bool isBusy) { billingSysMask->SetActive(isBusy); },
                      [this](const CashShopData& product, bool isGranted) {
                          if (isGranted) AddNewRemainTime(product);
                          ShowGoodsList();
                      }};
    bool isLoading = false, isAssertToIndex = false;
    int curSelectedTabIndex = 0;
    ShopTabType reservedTabType = ShopTabType::CashShop_Dia;
    std::map<int, DateTime> nextBonuses; // by product id; set after a first purchase
    const std::map<int16_t, uint8_t>*itemPurchasesCountDic = nullptr, *billingPurchasesCountDic = nullptr;
    IWrapContentHelper<CashShopGoodsTemplate, CashShopItemViewData> goods;
    Ref<OrvaneUIControl> _billingHistoryPopup;
};

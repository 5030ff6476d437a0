#include "features/shop/cash/CashShopGoodsTemplate.h"

#include "features/shop/cash/ItemListInfoPopup.h"
#include "features/shop/package/PackageInfoPopup.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(CashShopGoodsTemplate);

using namespace TextLocalizerExtensions;

static constexpr int BundleGoods = 6, BuffGoods = 8, BoxGoods = 19, ItemGoods = 20, OnceForGood = 4;

std::string PurchaseManagerHelper::GetcText(ProductPurchaseState state) {
    switch (state) {
    case ProductPurchaseState::Waiting: return cText::GetText(264030);
    case ProductPurchaseState::NeedSyncPurchase: return cText::GetText(269846);
    default: return cText::GetText(260135);
    }
}

std::string CashShopTexts::NameOf(const CashShopData& product) { return cText::GetText(product.desc_id); }

void ShowPrice(PriceButton& button, const CashShopData& product) {
    const bool isMoney = ePayType(product.pay_type) == ePayType::MONEY; // the store's price text includes the currency
    if (isMoney) button.SetPrice(PayType::NONE, IapPrice::GetFormattedPrice(product));
    else button.SetPrice(product.payType(), product.pay);
}

std::string CashShopTexts::LimitOf(const CashShopData& product, int bought) {
    constexpr int periods[] = {262453, 261035, 261036, 261037}; // in total, per day, per week, per month
    if (product.limit_count < 1) return "";
    const std::string period =
        product.limit_day_type < std::size(periods) ? cText::GetText(periods[product.limit_day_type]) : "";
    return Format("{0} {1}/{2}", period, bought, product.limit_count);
}

std::string CashShopTexts::WebLimitOf(const CashShopData& product) {
    constexpr int periods[] = {172968, 172969, 172970, 172971};
    if (product.limit_count < 1 || product.limit_day_type >= std::size(periods)) return "";
    return Format(cText::GetText(periods[product.limit_day_type]), product.limit_count);
}

bool CashShopItemViewData::BringsBonus() const {
    if (cashShopData->first_day_type == 0 || !nextBonus) return cashShopData->first_day_type != 0;
    return cashShopData->first_day_type != OnceForGood && *nextBonus <= ServerTime();
}

void CashShopGoodsTemplate::NameFields(Fields& f) {
    f("goodsName", goodsName);
    f("saleMarkLabel", saleMarkLabel);
    f("buyLimitationText", buyLimitationText);
    f("mileageBonusLabel", mileageBonusLabel);
    f("bonusLabel", bonusLabel);
    f("sprite", sprite);
    f("buyButton", buyButton);
    f("syncPurchaseButton", syncPurchaseButton);
    f("syncPurchaseLabel", syncPurchaseLabel);
    f("detailBtn", detailBtn);
    f("saleMarkRoot", saleMarkRoot);
    f("hotMarkRoot", hotMarkRoot);
    f("bestMarkRoot", bestMarkRoot);
    f("newMarkRoot", newMarkRoot);
    f.Action("OnClickBuyButton", &CashShopGoodsTemplate::OnClickBuyButton);
    f.Action("OnClickSyncPurchaseButton", &CashShopGoodsTemplate::OnClickSyncPurchaseButton);
    f.Action("OnClickDetailBtn", &CashShopGoodsTemplate::OnClickDetailBtn);
}

void CashShopGoodsTemplate::SetData(const CashShopItemViewData& data) {
    viewData = data;
    goodsName->SetText(CashShopTexts::NameOf(*data.cashShopData));
    sprite->SetSprite(data.cashShopData->icon);
    ShowButtons();
    ShowMarks();
    ShowBonuses();
}

void CashShopGoodsTemplate::ShowButtons() {
    const CashShopData& product = *viewData.cashShopData;
    const bool canBuy = viewData.PurchaseState == ProductPurchaseState::Purchasable;
    buyButton->Object().SetActive(canBuy);
    ShowPrice(*buyButton, product);
    buyButton->SetBlock(viewData.IsSoldOut());
    syncPurchaseButton->Object().SetActive(!canBuy);
    syncPurchaseLabel->SetText(PurchaseManagerHelper::GetcText(viewData.PurchaseState));
    const bool isBundle =
        product.goods_type == BundleGoods && Project::ContainProjectType(ProjectType::Halden_Japan);
    const bool isExplained = std::ranges::count(std::array{BuffGoods, BoxGoods, ItemGoods}, product.goods_type) > 0;
    detailBtn->SetActive(viewData.detail || isExplained || isBundle);
}

void CashShopGoodsTemplate::ShowMarks() {
    enum Mark : uint8_t { Hot = 1, Best = 2, New = 4 };
    const CashShopData& product = *viewData.cashShopData;
    saleMarkRoot->SetActive(product.sale >= 1);
    saleMarkLabel->SetText(Format("{0}%", product.sale));
    hotMarkRoot->SetActive(product.state & Hot);
    bestMarkRoot->SetActive(product.state & Best);
    newMarkRoot->SetActive(product.state & New);
    buyLimitationText->SetText(viewData.isWebShop ? CashShopTexts::WebLimitOf(product)
                                                  : CashShopTexts::LimitOf(product, viewData.purchaseCount));
}

void CashShopGoodsTemplate::ShowBonuses() {
    constexpr int mileageText = 262721;
    const int points = viewData.cashShopData->MileageInAll();
    mileageBonusLabel->SetText(points < 1 ? "" : FilledText(mileageText, {{"{mileage}", points}}));
    bonusLabel->SetText(BonusText());
}

std::string CashShopGoodsTemplate::BonusText() const {
    constexpr int firstPurchaseText = 262614, nextBonusText = 262615;
    const CashShopData& product = *viewData.cashShopData;
    if (viewData.PurchaseState == ProductPurchaseState::NeedSyncPurchase)
        return cText::GetText(CashShopTexts::NotCredited);
    if (viewData.BringsBonus()) return Format(cText::GetText(firstPurchaseText), product.first_rate / 10);
    if (product.first_day_type == 0 || product.first_day_type == OnceForGood) return "";
    return Format(cText::GetText(nextBonusText), TimeWords::Lasting(*viewData.nextBonus - ServerTime()));
}

void CashShopGoodsTemplate::OnFrame() {
    if (viewData.LimitTime && viewData.PurchaseState == ProductPurchaseState::Purchasable) ShowTimeLeft();
    else if (viewData.nextBonus) bonusLabel->SetText(BonusText());
}

void CashShopGoodsTemplate::ShowTimeLeft() {
    constexpr int leftText = 269549;
    const TimeSpan left = *viewData.LimitTime - ServerTime();
    if (left.Ticks() >= 0)
        return bonusLabel->SetText(
            FilledText(leftText, {{"{time}", TimeWords::Lasting(left)},
                                  {"{hour}", ToInt(left.TotalHours())}, {"{minute}", left.Minutes()}}));
    viewData.LimitTime.reset();
    if (const auto tell = viewData.onTimeout) tell();
}

// The list may assign another product to this cell during these functions, so they work on a copy.

void CashShopGoodsTemplate::OnClickBuyButton() {
    const CashShopItemViewData touched = viewData;
    if (touched.onClickBuyButton && !touched.IsSoldOut()) touched.onClickBuyButton(*touched.cashShopData);
}

void CashShopGoodsTemplate::OnClickSyncPurchaseButton() {
    const CashShopItemViewData touched = viewData;
    if (touched.onClickSyncPurchaseButton) touched.onClickSyncPurchaseButton(*touched.cashShopData);
}

void CashShopGoodsTemplate::OnClickDetailBtn() {
    const CashShopItemViewData touched = viewData;
    if (touched.detail == UIControlType::GAME_POPUP_PACKAGE_DETAIL) // this popup has no buy button
        return void(OrvaneUIManager::OpenUIControl(
            std::make_shared<Game_Popup_PackageDetail>(touched.cashShopData, false, std::function<void()>())));
    ItemListInfoPopup::Open(touched.detail ? touched.detail : UIControlType::GAME_POPUP_CASHSHOP_DETAIL_ITEM_LIST,
                            *touched.cashShopData, touched.BringsBonus(),
                            [touched] {
                                if (touched.onClickBuyButton) touched.onClickBuyButton(*touched.cashShopData);
                            },
                            touched.IsSoldOut());
}

/*
 * Lists whole packages for sale, ordinary or limited in time depending on isLimited, and starts
 * their purchase. Repaint takes the products from GetItems, turns each into view data with Show
 * and hands them to the scroll list. A tap arrives in OnClickBuyBtn, which evaluates the product
 * afresh and either explains a refusal or passes a purchase callback to OpenDetail. When Checkout
 * reports a granted product, OnGranted marks it in the window's offers before the tab repaints.
 */
#include "features/shop/package/PackageShop_Etc.h"

#include "features/shop/package/PackageInfoPopup.h"
#include "features/shop/package/PackageShopUI.h"
#include "game/Window.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/account/AccountLimitInfo.h"
#include "user/services/PW.h"

COMPONENT(PackageShop_Etc);

static constexpr int SoldOutText = 260882;

static constexpr int PreviewFeature = 2958; // lets the player preview a package's contents

void PackageShop_Etc::NameFields(Fields& f) {
    f("isLimited", isLimited);
    f("scroll", scroll);
}

void PackageShop_Etc::Build() {
    // Set first, because the callbacks registered below call Repaint, which fills goods.
    goods = scroll->ToHelper<CashShopGoodsTemplate, CashShopItemViewData>();
    scroll->SetColumnLimit(3);
    AccountLimitInfo& limits = AccountDataManager::Instance()->AccountLimitInfo();
    limits.OnDayResetAccount.Add(this, [this] { Repaint(); });
    limits.GetBillingLimitInfo(Bound(this, [this](const AccountLimitInfo::Counts& counts) {
        bought = &counts;
        Repaint();
    }));
}

std::vector<const CashShopData*> PackageShop_Etc::GetItems() const {
    std::vector<const CashShopData*> products;
    const auto table = CashShopDataManager::Instance();
    if (isLimited) {
        // An ended offer is dropped unless its purchase is still open: a package that is paid for
        // must stay reachable until it is credited.
        for (const LimitedPackage& each : parentUI->LimitedPackages())
            if (const CashShopData* row = table->GetCashShopData(each.CashShopID);
                row && (each.LimitTime > ServerTime() || each.PurchaseState != ProductPurchaseState::Purchasable))
                products.push_back(row);
    } else {
        const auto tab = parentUI->isWebShop() ? ShopTabType::WebShop : ShopTabType::PackageShop_Custom;
        for (const CashShopData& row : table->GetCashShopDataList(static_cast<int>(tab))) products.push_back(&row);
    }
    std::erase_if(products, [](const CashShopData* each) { return each->visable == 0; });
    std::ranges::sort(products, {}, [](const CashShopData* each) { return std::pair(each->tab_order, each->id); });
    return products;
}

CashShopItemViewData PackageShop_Etc::Show(const CashShopData& product) {
    CashShopItemViewData shown{&product};
    const auto buy = Bound(this, [this](const CashShopData& each) { OnClickBuyBtn(each); });
    // One handler serves both buttons, since OnClickBuyBtn looks at the current purchase state to
    // choose between buying and crediting.
    shown.onClickBuyButton = shown.onClickSyncPurchaseButton = buy;
    shown.PurchaseState = PurchaseManager::Instance()->GetProductPurchaseState(product);
    shown.detail = CustomConfig::FeatureOptions()->ContainFeature(PreviewFeature)
                       ? UIControlType::GAME_POPUP_PACKAGE_DETAIL_ITEM_LIST
                       : UIControlType::GAME_POPUP_PACKAGE_DETAIL;
    shown.isWebShop = parentUI->isWebShop();
    if (const auto offer = isLimited ? parentUI->FindLimited(product.id) : std::nullopt) {
        // The flag serves as the count: true gives 1, false gives 0.
        shown.purchaseCount = offer->IsSoldOut;
        shown.LimitTime = offer->LimitTime;
        shown.onTimeout = Bound(this, [this] { Repaint(); });
    } else if (product.GetPackageType() == CashShopData::PackageType::Start) {
        // Only bit 0 counts here: a value of 3 gives 1, a value of 2 gives 0.
        shown.purchaseCount = OwnData().packagePurchaseInfoVal & 1;
    } else if (bought) {
        const auto count = bought->find(static_cast<int16_t>(product.id));
        if (count != bought->end()) shown.purchaseCount = count->second;
    }
    return shown;
}

void PackageShop_Etc::Repaint() {
    std::vector<CashShopItemViewData> shown;
    for (const CashShopData* product : GetItems()) shown.push_back(Show(*product));
    const bool isEmpty = shown.empty();
    goods->SetData(std::move(shown), false);
    // While blocked, the empty tab stays open, because OnTabChanged would refuse to leave it.
    if (isEmpty && isLimited && !IsBlocked()) return parentUI->LeaveOffers();
    // The flag is used up only by a list with goods, so an empty first paint does not prevent the
    // automatic opening later.
    if (!isEmpty && std::exchange(isFirstInit, false)) OpenTheFirstToEnd();
}

/// Opens the offer that ends first: the HUD button that led here showed its countdown.
void PackageShop_Etc::OpenTheFirstToEnd() {
    if (!isLimited || !parentUI->IsFromLimitPackageShortCut) return;
    std::optional<LimitedPackage> first;
    // Packages awaiting credit carry an end one day ahead, so an offer with two hours left comes
    // before them, but one with three days left comes after.
    for (const LimitedPackage& each : parentUI->LimitedPackages())
        if (!each.IsSoldOut && (!first || each.LimitTime < first->LimitTime)) first = each;
    const CashShopData* row = first ? CashShopDataManager::Instance()->GetCashShopData(first->CashShopID) : nullptr;
    if (row) OnClickBuyBtn(*row);
}

/// Whether the player is buying from the preview of a package.
static bool IsPreviewed() {
    const auto top = OrvaneUIManager::GetTopUIControlByUIView();
    // Without the check for null, two missing controls would compare equal and count as a preview.
    return top && top == OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_PACKAGE_DETAIL_ITEM_LIST);
}

void PackageShop_Etc::OnClickBuyBtn(const CashShopData& product) {
    if (parentUI->isWebShop()) return PW::Pay(OwnData().Level());
    if (IsBlocked() || !Checkout::IsOpen()) return;
    const CashShopItemViewData now = Show(product);
    if (now.PurchaseState == ProductPurchaseState::Waiting) return OrvaneUIManager::YesPopup(PurchaseTexts::StoreWaits);
    // Tested before the limit and the end time, so that a paid package can still be credited when
    // its offer is sold out or over.
    if (now.PurchaseState == ProductPurchaseState::NeedSyncPurchase)
        return OpenDetail(product, Bound(this, [this, row = &product] { checkout.Credit(*row); }));
    if (now.IsSoldOut()) return OrvaneUIManager::YesPopup(IsPreviewed() ? SoldOutText : PurchaseTexts::LimitReached);
    // An offer that is no longer listed has no LimitTime; the default date stands in and counts as
    // ended. OpenDetail relies on this check when it dereferences the offer.
    if (isLimited && now.LimitTime.value_or(DateTime()) < ServerTime())
        return OrvaneUIManager::YesPopup(PurchaseTexts::OfferEnded);
    OpenDetail(product, Bound(this, [this, row = &product] { checkout.Buy(*row, true); }));
}

/// In the preview, the player has already confirmed, so this buys the package immediately.
void PackageShop_Etc::OpenDetail(const CashShopData& product, std::function<void()> purchase) {
    if (IsPreviewed()) return purchase();
    if (isLimited) LimitPackageInfoPopup::Open(product, *parentUI->FindLimited(product.id), std::move(purchase));
    else
        OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_PackageDetail>(&product, true, std::move(purchase)));
}

void PackageShop_Etc::OnGranted(const CashShopData& product) {
    // Changes the window's own list, so the Repaint that follows shows the offer as sold out
    // without asking the server again.
    for (LimitedPackage& each : parentUI->offers)
        if (each.CashShopID == product.id) each.IsSoldOut = true;
}

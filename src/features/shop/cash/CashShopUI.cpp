#include "features/shop/cash/CashShopUI.h"

#include "features/shop/cash/HistorySetting.h"
#include "features/shop/purchase/BillingHistoryUI.h"
#include "game/Window.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SpecialMusic.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/account/AccountLimitInfo.h"
#include "user/badges/InducingObject.h"
#include "user/services/InAppTracker.h"
#include "user/services/PW.h"

COMPONENT(CashShopUI);
static const bool hasCashShopSetting = OrvaneUISettings::Holds<CashShopUI::Setting>(),
                  hasHistorySetting = OrvaneUISettings::Holds<HistorySetting>();

using enum ProjectType;

/// In the order of the template's buttons.
static constexpr ShopTabType Tabs[] = {ShopTabType::CashShop_Dia,     ShopTabType::CashShop_Gold,
                                       ShopTabType::CashShop_Key,     ShopTabType::CashShop_Buff,
                                       ShopTabType::CashShop_Dye,     ShopTabType::CashShop_Potion,
                                       ShopTabType::CashShop_Mileage, ShopTabType::CashShop_BluDia,
                                       ShopTabType::CashShop_Friend,  ShopTabType::BillingHistory};

static int IndexOf(ShopTabType tab) {
    const auto found = std::ranges::find(Tabs, tab);
    return found == std::end(Tabs) ? 0 : static_cast<int>(found - Tabs);
}

void HistorySetting::NameFields(Fields& f) {
    f("isAllowGachaHistory", IsAllowGachaHistory);
    f("isAllowBillingHistory", IsAllowBillingHistory);
}

void CashShopUI::Setting::NameFields(Fields& f) {
    f("showDiaTab", showDiaTab);
    f("showGoldTab", showGoldTab);
    f("showKeyTab", showKeyTab);
    f("showBuffTab", showBuffTab);
    f("showDyeTab", showDyeTab);
    f("showPotionTab", showPotionTab);
    f("showMileageTab", showMileageTab);
    f("showFriendTab", showFriendTab);
}

void CashShopUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("goodsTypeTab", goodsTypeTab);
    f("goodsScroll", goodsScroll);
    f("goodsScrollArrow", goodsScrollArrow);
    f("billingSysMask", billingSysMask);
    f("webShopGoods", webShopGoods);
    f("Warning", warning);
    f.Action("OpenWebShop", &CashShopUI::OpenWebShop);
    f.Action("CloseProcess", &CashShopUI::CloseProcess);
    f.Action("OpenWarnningDetail", &CashShopUI::OpenWarnningDetail);
}

static bool SellsBlueDia() {
    if (Project::ContainProjectType(Castor_Global)) return false;
    return Project::ContainProjectType(Tessary_JPN, Marlowe_TH, Marlowe_SEA) ||
           BasisType::MARKET_LEVEL_LIMIT->GetInt() >= 1;
}

template <class T>
static const T* SettingIn(const std::vector<const IOrvaneUISetting*>& settings) {
    for (const IOrvaneUISetting* each : settings)
        if (each->SettingType() == T::Kind) return static_cast<const T*>(each);
    return nullptr;
}

bool CashShopUI::HasTab(ShopTabType tab) const {
    using enum ShopTabType;
    const auto* given = SettingIn<Setting>(UISettings);
    const Setting tabs = given ? *given : Setting();
    switch (tab) {
    case CashShop_Dia: return tabs.showDiaTab;
    case CashShop_Gold: return tabs.showGoldTab;
    case CashShop_Key: return tabs.showKeyTab;
    case CashShop_Buff: return tabs.showBuffTab;
    case CashShop_Dye: return tabs.showDyeTab;
    case CashShop_Potion: return tabs.showPotionTab;
    case CashShop_Mileage: return tabs.showMileageTab;
    case CashShop_BluDia: return SellsBlueDia();
    case CashShop_Friend: return tabs.showFriendTab;
    case BillingHistory:
        if (!PurchaseManager::SellsForMoney()) return false;
        if (const auto* history = SettingIn<HistorySetting>(UISettings)) return history->IsAllowBillingHistory;
        OrvaneUIManager::DebugPopup(
            "HistorySetting이 추가되지 않았습니다. UIControlType의 생성자에 세팅 설정이 "
            "되어있는지 확인해주어야 합니다.");
        return false;
    default: return false;
    }
}

void CashShopUI::SetUp() {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::CASH_SHOP);
    goods = goodsScroll->ToHelper<CashShopGoodsTemplate, CashShopItemViewData>();
    goodsScroll->SetColumnLimit(3);
    warning->SetActive(PurchaseManager::SellsForMoney());
    const auto& buttons = goodsTypeTab->ToggleBtns();
    for (size_t i = 0; i < buttons.size(); i++) buttons[i]->Object().SetActive(HasTab(Tabs[i]));
    goodsTypeTab->OnChange.Add(this, [this](auto) { OnTabChanged(); });
    if (Project::ContainProjectType(Tessary_JPN, Marlowe_TH, Marlowe_SEA))
        reservedTabType = ShopTabType::CashShop_BluDia;
    AccountDataManager::Instance()->AccountLimitInfo().OnDayResetAccount.Add(this, [this] {
        if (!isLoading) ShowGoodsList();
    });
}

// Loading.

void CashShopUI::SetScreen(const OpenRequest&) {
    if (IsBusy()) return;
    if (!goods) SetUp();
    SpecialMusic::Play(E_SOUND_PLAY_CONDITION::BGM_CASH_SHOP);
    InAppTracker::EnterCashShop();
    isLoading = true;
    const auto failed = Bound(this, [this] { FailToLoad(); });
    AccountLimitInfo& limits = AccountDataManager::Instance()->AccountLimitInfo();
    limits.GetItemShopLimitInfo(Bound(this, [=, this, &limits](const AccountLimitInfo::Counts& bought) {
        itemPurchasesCountDic = &bought;
        limits.GetBillingLimitInfo(Bound(this, [this](const AccountLimitInfo::Counts& paid) {
            billingPurchasesCountDic = &paid;
            Load();
        }), failed);
    }), failed);
}

void CashShopUI::Load() {
    guard.Ask(Protocol::REQUEST_USER_FIRST_GOODS_INFO, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        isLoading = false;
        if (!answer) return FailToLoad();
        nextBonuses.clear();
        for (const Record& each : RecordReader("first purchases", *answer.reply).Objects("1"))
            nextBonuses[each->GetInt("1")] = ServerTime() + TimeSpan::FromMilliseconds(each->GetLong("2"));
        GoToTab(reservedTabType);
    });
}

void CashShopUI::FailToLoad() {
    constexpr int failedText = 262612;
    isLoading = false;
    OrvaneUIManager::YesPopup(failedText);
    Close();
}

// Tabs.

void CashShopUI::ChangeShop(ShopTabType tabType) {
    if (tabType != ShopTabType::BillingHistory && std::ranges::count(Tabs, tabType)) reservedTabType = tabType;
}

void CashShopUI::GoToTab(ShopTabType tabType) {
    using enum ShopTabType;
    if (IsBusy()) return;
    if (tabType == CashShop_BluDia && !SellsBlueDia()) tabType = CashShop_Dia;
    const int index = IndexOf(tabType);
    if (goodsTypeTab->SelectedIndex() != index) return goodsTypeTab->SetSelectedIndex(index); // this calls OnTabChanged
    curSelectedTabIndex = index;
    ShowGoodsList();
}

void CashShopUI::OnTabChanged() {
    const int index = goodsTypeTab->SelectedIndex();
    if (isAssertToIndex || index < 0) return;
    if (IsBusy()) {
        isAssertToIndex = true;
        goodsTypeTab->SetSelectedIndex(curSelectedTabIndex);
        isAssertToIndex = false;
        return;
    }
    CloseBillingHistory();
    curSelectedTabIndex = index;
    ShowGoodsList();
    if (Tabs[index] == ShopTabType::BillingHistory)
        _billingHistoryPopup = BillingHistoryUI::Open(Bound(this, [this] { Close(); }));
}

void CashShopUI::ShowGoodsList() {
    std::vector<CashShopItemViewData> shown;
    const ShopTabType tab = Tabs[curSelectedTabIndex];
    const auto edition = Project::curProjectInfo();
    const bool isWebShop = tab == ShopTabType::CashShop_Dia && edition && edition->isWebShop;
    webShopGoods->SetActive(isWebShop);
    if (isWebShop) return goods->SetData({}, true);
    const auto count = [](const AccountLimitInfo::Counts& counts, int product) {
        const auto found = counts.find(static_cast<int16_t>(product));
        return found == counts.end() ? 0 : found->second;
    };
    for (const CashShopData& product : CashShopDataManager::Instance()->GetCashShopDataList(static_cast<int>(tab))) {
        if (product.visable == 0) continue;
        const bool isMoney = ePayType(product.pay_type) == ePayType::MONEY;
        if (isMoney && !PurchaseManager::SellsForMoney()) continue;
        const auto remaining = nextBonuses.find(product.id);
        shown.push_back({&product, count(isMoney ? *billingPurchasesCountDic : *itemPurchasesCountDic, product.id),
                         remaining == nextBonuses.end() ? std::optional<DateTime>() : remaining->second,
                         PurchaseManager::Instance()->GetProductPurchaseState(product),
                         Bound(this, [this](const CashShopData& each) { OnBuyButtonClicked(each); }),
                         Bound(this, [this](const CashShopData& each) {
                             if (!IsBusy()) checkout.Credit(each);
                         })});
    }
    std::ranges::stable_sort(shown, {}, [](const CashShopItemViewData& each) { return each.cashShopData->tab_order; });
    goods->SetData(std::move(shown), false);
}

/// The arrow disappears as soon as the player scrolls.
void CashShopUI::OnFrame() {
    const Kit2dUIScrollableArea& list = *goodsScroll->scrollableArea;
    goodsScrollArrow->SetActive(list.ContentLength() > list.VisibleAreaLength() && list.Value() <= 0);
}

void CashShopUI::OpenWebShop() {
    if (Project::ContainProjectType(Pollworth_TW_WebShop, Pollworth_HK_WebShop)) PW::Pay(OwnData().Level());
}

void CashShopUI::CloseBillingHistory() {
    if (const auto history = std::exchange(_billingHistoryPopup, nullptr)) history->CloseIfNotDestoried();
}

void CashShopUI::OpenWarnningDetail() {
    if (CashShopData::IsKorea()) OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_PACKAGE_WARNNING);
}

// Closing.

void CashShopUI::CloseProcess() {
    if (!IsBusy()) Close();
}

bool CashShopUI::OnClickBackBtn() {
    CloseProcess();
    return false;
}

void CashShopUI::Close() {
    CloseBillingHistory();
    SpecialMusic::Stop(E_SOUND_PLAY_CONDITION::BGM_CASH_SHOP);
    OrvaneUIWindow::Close();
}

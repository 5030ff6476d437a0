/*
 * Runs the package shop window: it decides which tabs are visible, loads the limited-time offers
 * and switches between tabs. Init opens a first tab, then Load asks for the billing counts and the
 * offers, and EndLoad reveals the offers' tab or opens the one reserved meanwhile. A tab's
 * contents are built on its first visit and only repainted later. isIAPManagerWorking covers the
 * loading and the open tab's IsBlocked covers its payments; while either is set, the window
 * refuses to close.
 */
#include "features/shop/package/PackageShopUI.h"

#include "features/shop/cash/HistorySetting.h"
#include "features/shop/package/PackageShopContents.h"
#include "features/shop/purchase/BillingHistoryUI.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/account/AccountLimitInfo.h"
#include "user/badges/InducingObject.h"
#include "user/services/InAppTracker.h"

COMPONENT(PackageShopUI);

void PackageShopUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("leftMenu", leftMenu);
    f("contents", contents);
    f("billingMask", billingMask);
    f("forcedWebShop", forcedWebShop);
    f("forcedNoWebShop", forcedNoWebShop);
    f.Action("OpenWarnningDetail", &PackageShopUI::OpenWarnningDetail);
}

// forcedWebShop wins if both overrides are set; missing project info counts as no web shop.
bool PackageShopUI::isWebShop() const {
    const auto edition = Project::curProjectInfo();
    return forcedWebShop || (!forcedNoWebShop && edition && edition->isWebShop);
}

void PackageShopUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    if (const auto request = std::dynamic_pointer_cast<CreateData>(data))
        IsFromLimitPackageShortCut = request->GetBool("IS_FORM_LIMIT_PACKAGE_SHORT_CUT", false);
    SetUpTabs();
    InAppTracker::EnterPackageShop();
    Load();
}

void PackageShopUI::SetUpTabs() {
    const auto& buttons = leftMenu->ToggleBtns();
    bool hasHistory = false;
    for (const IOrvaneUISetting* each : UISettings)
        if (each->SettingType() == UISettingType::History)
            hasHistory = static_cast<const HistorySetting*>(each)->IsAllowBillingHistory;
    for (const Tab steps : {Daily, Quest, Level}) buttons[steps]->Object().SetActive(!isWebShop());
    buttons[Package]->Object().SetActive(!Project::ContainProjectType(ProjectType::Castor_Global));
    buttons[BillingHistory]->Object().SetActive(hasHistory);
    // The offers' button stays hidden until EndLoad finds a package to show there.
    buttons[Limit]->Object().SetActive(false);
    // Drops the subscription of an earlier Init, so that a change of tab is not handled twice.
    leftMenu->OnChange.RemoveOwner(this);
    leftMenu->OnChange.Add(this, [this](auto) { OnTabChanged(); });
    leftMenu->SetSelectedIndex(isWebShop() ? Package : Daily);
    // Opens the first tab even if the selection above raised no event; if it did, index equals
    // preIndex by now and this call returns at once.
    OnTabChanged();
}

// Loading.

void PackageShopUI::Load() {
    if (isIAPManagerWorking) return;
    isIAPManagerWorking = true;
    if (!PurchaseManager::Instance()->IsEnable()) return LoadLimitedPackages();
    billingMask->SetActive(true);
    AccountDataManager::Instance()->AccountLimitInfo().GetBillingLimitInfo(
        Bound(this, [this](const AccountLimitInfo::Counts&) { LoadLimitedPackages(); }),
        Bound(this, [this] { EndLoad(false); }));
}

void PackageShopUI::LoadLimitedPackages() {
    LimitedPackageService::GetLimitedPackages(guard)
        .Then(this, [this](const std::vector<LimitedPackage>& packages) {
            offers = packages;
            EndLoad(true);
        })
        .Catch(this, [this](const Failure&) { EndLoad(false); });
}

std::vector<LimitedPackage> PackageShopUI::LimitedPackages() const {
    std::vector<LimitedPackage> packages = offers;
    const int tab = static_cast<int>(ShopTabType::PackageShop_Limit);
    for (const CashShopData& row : CashShopDataManager::Instance()->GetCashShopDataList(tab)) {
        const ProductPurchaseState state = PurchaseManager::Instance()->GetProductPurchaseState(row);
        if (state == ProductPurchaseState::Purchasable) continue;
        const DateTime tomorrow = ServerTime().AddDays(1);
        // The end is a day ahead at each call, so a paid package does not expire here, and
        // sold-out is false because it must still be credited. It replaces the server's entry if
        // there is one, so that the package is not listed twice.
        const LimitedPackage paid{-1, row.id, tomorrow, false, state};
        const auto offered = std::ranges::find(packages, row.id, &LimitedPackage::CashShopID);
        if (offered == packages.end()) packages.push_back(paid);
        else *offered = paid;
    }
    return packages;
}

std::optional<LimitedPackage> PackageShopUI::FindLimited(int cashShopId) const {
    for (const LimitedPackage& each : LimitedPackages())
        if (each.CashShopID == cashShopId) return each;
    return {};
}

/// Even if the server refuses to list the offers, the player can reach packages that are already paid for.
void PackageShopUI::EndLoad(bool isLoaded) {
    isIAPManagerWorking = false;
    billingMask->SetActive(false);
    if (!LimitedPackages().empty()) {
        leftMenu->ToggleBtns()[Limit]->Object().SetActive(true);
        // Replaces a tab that ReserveTab stored during loading, so the offers win over the
        // caller's choice.
        reservedTabIndex = Limit;
    } else if (!isLoaded) return;
    if (reservedTabIndex != -1) leftMenu->SetSelectedIndex(std::exchange(reservedTabIndex, -1));
}

// Tabs.

void PackageShopUI::ChangeShop(ShopTabType tabType) {
    const std::map<ShopTabType, Tab> tabs{{ShopTabType::PackageShop_Custom, Package},
                                          {ShopTabType::PackageShop_Daily, Daily},
                                          {ShopTabType::PackageShop_Quest, Quest},
                                          {ShopTabType::PackageShop_Level, Level},
                                          {ShopTabType::PackageShop_Limit, Limit}};
    if (const auto tab = tabs.find(tabType); tab != tabs.end()) ReserveTab(tab->second);
}

// During loading the choice is only stored, and the last call wins. Afterwards, a tab whose button
// is hidden is ignored.
void PackageShopUI::ReserveTab(int tab) {
    if (isIAPManagerWorking) reservedTabIndex = tab;
    else if (leftMenu->ToggleBtns()[tab]->Object().ActiveSelf()) leftMenu->SetSelectedIndex(tab);
}

void PackageShopUI::LeaveOffers() {
    leftMenu->ToggleBtns()[Limit]->Object().SetActive(false);
    if (preIndex == Limit) leftMenu->SetSelectedIndex(isWebShop() ? Package : Daily);
}

PackageShopContents* PackageShopUI::ContentsOf(int tab) const {
    if (tab < 0 || tab == BillingHistory) return nullptr;
    // The history has button 4 but no contents, so Limit, button 5, uses the element at 4. The
    // other tabs use their own index.
    return contents.at(tab == Limit ? 4 : tab).Get();
}

void PackageShopUI::OnTabChanged() {
    const int index = leftMenu->SelectedIndex();
    if (index == preIndex || index < 0) return;
    // A blocked tab keeps the selection. Selecting preIndex again may raise OnChange once more,
    // but that call ends at the check above.
    if (const auto* open = ContentsOf(preIndex); open && open->IsBlocked()) return leftMenu->SetSelectedIndex(preIndex);
    if (auto* open = ContentsOf(preIndex)) open->TurnOff();
    CloseBillingHistory();
    // Must precede TurnOn: its Repaint can find no offers and call LeaveOffers, which compares
    // preIndex with Limit and changes the tab again.
    preIndex = index;
    if (index == BillingHistory) {
        _billingHistoryUI = BillingHistoryUI::Open(Bound(this, [this] { Close(); }));
        return;
    }
    PackageShopContents& opened = *ContentsOf(index);
    // insert reports true only for a new index, so Init, and with it Build's subscriptions, runs
    // once per tab.
    if (built.insert(index).second) opened.Init(*this);
    opened.TurnOn();
}

void PackageShopUI::CloseBillingHistory() {
    // Clears the member before closing, so that a nested call finds nothing left to close.
    if (const auto history = std::exchange(_billingHistoryUI, nullptr)) history->CloseIfNotDestoried();
}

void PackageShopUI::OpenWarnningDetail() {
    if (CashShopData::IsKorea()) OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_PACKAGE_WARNNING);
}

// Closing.

void PackageShopUI::Close() {
    if (isIAPManagerWorking) return;
    if (const auto* open = ContentsOf(preIndex); open && open->IsBlocked()) return;
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::PACKAGE);
    CloseBillingHistory();
    OrvaneUIWindow::Close();
}

bool PackageShopUI::OnClickBackBtn() {
    Close();
    return false;
}

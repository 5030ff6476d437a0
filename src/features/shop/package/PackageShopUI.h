#pragma once
#include "features/shop/package/LimitedPackages.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/requests/IShop.h"

class Kit2dUIToggleButtonGroup;
class PackageShopContents;

/// The package shop sells packages for real money, some of which are delivered day by day or step by step. Open it,
/// then select a tab:
///     if (const auto shop = As<PackageShopUI>(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PACKAGESHOP)))
///         shop->ChangeShop(ShopTabType::PackageShop_Daily);
/// If there are limited-time packages, it always opens on their tab.
class PackageShopUI : public OrvaneUIWindow, public IShop {
public:
    /// In the order of the template's buttons.
    enum Tab : int { Daily, Quest, Level, Package, BillingHistory, Limit };

    Ref<Kit2dUIToggleButtonGroup> leftMenu;
    std::vector<Ref<PackageShopContents>> contents; // of all tabs except the history
    Ref<SceneObject> billingMask;
    bool forcedWebShop = false, forcedNoWebShop = false; // set by the template; override the edition's setting

    void ChangeShop(ShopTabType tabType) override; // ignores tabs of other shops
    void ReserveTab(int tab);

    // Used by the tabs.
    bool isWebShop() const;             // the publisher's web shop replaces the app store
    std::vector<LimitedPackage> offers; // as received from the server
    /// The current offers, and all packages that are paid for but not credited yet, even if their offer has ended.
    std::vector<LimitedPackage> LimitedPackages() const;
    std::optional<LimitedPackage> FindLimited(int cashShopId) const;
    void LeaveOffers(); // called when the last offer has ended
    bool IsFromLimitPackageShortCut = false;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    PackageShopContents* ContentsOf(int tab) const; // null for the history
    void SetUpTabs();
    void Load();
    void LoadLimitedPackages();
    void EndLoad(bool isLoaded);
    void OnTabChanged();
    void CloseBillingHistory();
    void OpenWarnningDetail();

    int preIndex = -1, reservedTabIndex = -1;
    bool isIAPManagerWorking = false;
    std::set<int> built;
    Ref<OrvaneUIControl> _billingHistoryUI;
    RequestGuard guard;
};

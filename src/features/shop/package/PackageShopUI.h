#pragma once
#include "features/shop/package/LimitedPackages.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/requests/IShop.h"

class Kit2dUIToggleButtonGroup;
class PackageShopContents;

/// The package shop: packages for real money, and what they give day by day or step by step. Open it, then say which
/// tab:
///     if (const auto shop = As<PackageShopUI>(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PACKAGESHOP)))
///         shop->ChangeShop(ShopTabType::PackageShop_Daily);
/// With limited packages on offer it opens on theirs all the same.
class PackageShopUI : public OrvaneUIWindow, public IShop {
public:
    /// In the order of the template's buttons.
    enum Tab : int { Daily, Quest, Level, Package, BillingHistory, Limit };

    Ref<Kit2dUIToggleButtonGroup> leftMenu;
    std::vector<Ref<PackageShopContents>> contents; // of the tabs, but for the history
    Ref<SceneObject> billingMask;
    bool forcedWebShop = false, forcedNoWebShop = false; // of the template: whatever the edition says

    void ChangeShop(ShopTabType tabType) override; // takes only its own
    void ReserveTab(int tab);

    // For the tabs.
    bool isWebShop() const;             // the publisher's own shop sells in place of the store
    std::vector<LimitedPackage> offers; // as the server told them
    /// The offers, and what is paid for but not credited yet, whether it is still offered or not.
    std::vector<LimitedPackage> LimitedPackages() const;
    std::optional<LimitedPackage> FindLimited(int cashShopId) const;
    void LeaveOffers(); // once the last one has ended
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

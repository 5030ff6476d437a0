#pragma once
#include "features/shop/package/LimitedPackages.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class Kit2dSprite;
class PriceButton;

struct Game_Popup_PackageDetail : ScreenRequest {
    Game_Popup_PackageDetail(const CashShopData* data, bool buyPopup, std::function<void()> OnClickBuy)
        : ScreenRequest(UIScreen::GAME_POPUP_PACKAGE_DETAIL), data(data), buyPopup(buyPopup),
          OnClickBuy(std::move(OnClickBuy)) {}
    const CashShopData* data;
    bool buyPopup; // whether there is a buy button; if false, the popup only informs
    std::function<void()> OnClickBuy;
};

/// Describes a package before the player buys it or has it credited.
class PackageInfoPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> titleTMesh, descTMesh, packageTMesh, syncPurchaseTMesh;
    Ref<Kit2dSprite> iconSprite;
    Ref<PriceButton> okBtn;
    Ref<CommonButton> syncPurchaseBtn;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

protected:
    void Buy(); // also closes the popup
    std::function<void()> onBuy;
};

/// Describes a limited-time package, with a picture and all of its goods. Closes when the offer ends.
class LimitPackageInfoPopup : public OrvaneUIPopup {
public:
    static void Open(const CashShopData& product, const LimitedPackage& offer, std::function<void()> onPurchase);

    Ref<CustomTextMesh> titleTMesh, _countText, _remainTimeText, syncPurchaseTMesh;
    Ref<Kit2dSprite> _centerImage;
    Ref<GiftSlots> gifts;
    Ref<PriceButton> _purchaseButton;
    Ref<CommonButton> _syncPurchaseButton;
    void SetScreen(const OpenRequest& data) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    void Purchase();
    LimitedPackage limitedPackage;
    ProductPurchaseState pruchaseState{};
    std::function<void()> onPurchase;
};

#pragma once
#include "features/costume/shop/BeautyShopNWindow.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/requests/CostumeWindows.h"
#include "user/requests/IShop.h"

/// The beauty shop: costumes, looks and social motions, tried on a copy of the hero.
///     Window_Beauty_Shop::Open(BeautyShopType::SOCIAL);
class BeautyShopNUI : public OrvaneUIWindow, public IShop {
public:
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void ChangeShop(ShopTabType tabType) override; // ignores tabs of other shops
    void NameFields(Fields& f) override;

    // For the guide to the shop, which finds these areas by name.
    Ref<BeautyShopNWindow> GetFirstWindow() const { return window.at(0); }
    Ref<SceneObject> itemListHighlight, characterHighlight, buyAllHighlight;

private:
    void SetUp(); // called once
    void OnChangeMenuTab();
    void RefreshWindowList();
    Ref<Kit2dUIToggleButtonGroup> menuToggle;
    std::array<Ref<BeautyShopNWindow>, 3> window; // indexed by BeautyShopType
    Ref<BeautyShopNBuyPopup> buyPopup;
    Ref<FittingModel> figure;
    Ref<CustomTextMesh> emptyText, warningText;
    Ref<Kit2dSprite> warningIcon;
    BeautyShopType curShopType = BeautyShopType::COSTUME;
    bool isSetUp = false;
};

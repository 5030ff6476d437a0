#pragma once
#include "features/costume/shop/BeautyShopNWindow.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/requests/CostumeWindows.h"
#include "user/requests/IShop.h"

/// The beauty shop: costumes, looks and social motions, tried on a copy of the playing character.
///     Window_Beauty_Shop::Open(BeautyShopType::SOCIAL);
class BeautyShopNUI : public OrvaneUIWindow, public IShop {
public:
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void ChangeShop(ShopTabType tabType) override; // takes only its own
    void NameFields(Fields& f) override;

    // What the guide to the shop points at.
    Ref<BeautyShopNWindow> GetFirstWindow() const { return window.at(0); }
    Ref<SceneObject> itemListHighlight, characterHighlight, buyAllHighlight;

private:
    void SetUp(); // once
    void OnChangeMenuTab();
    void RefreshWindowList();
    Ref<Kit2dUIToggleButtonGroup> menuToggle;
    std::array<Ref<BeautyShopNWindow>, 3> window; // by BeautyShopType
    Ref<BeautyShopNBuyPopup> buyPopup;
    Ref<FittingModel> figure;
    Ref<CustomTextMesh> emptyText, warningText;
    Ref<Kit2dSprite> warningIcon;
    BeautyShopType curShopType = BeautyShopType::COSTUME;
    bool isSetUp = false;
};

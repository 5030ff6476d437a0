#pragma once
#include "engine/Component.h"
#include "features/costume/shop/BeautyGoods.h"

#include <functional>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// The confirmation of a purchase in the beauty shop. If a set has a discount, its goods are grouped and both prices
/// are shown.
class BeautyShopNBuyPopup : public Component {
public:
    /// Does nothing if `goods` is empty. `buyReq` is called if the player confirms and has enough money.
    void Show(const BeautyGoods& goods, const BeautyTotal& total, std::function<void()> buyReq);
    void Hide();
    void NameFields(Fields& f) override;

protected:
    virtual void SetDisplayData(const BeautyGoods&) {}
    virtual bool CanPay() const; // if the player has too little money, also shows how to get more
    const PayType* payType = nullptr;
    int Price = 0;

private:
    void OnClickYesBtn();
    Ref<SceneObject> slotRow, originRoot, saleRoot;
    Ref<CustomTextMesh> priceText, saleLText, saleRText, saleDescText;
    Ref<Kit2dSprite> priceIcon, saleLIcon, saleRIcon;
    Ref<Kit2dSlicedSprite> saleSprite;
    std::function<void()> onBuy;
};

/// Sorts goods for display: first the set with the discount, then the rest; each by descending set id, and from weapon
/// to cloak.
BeautyGoods InSaleOrder(const BeautyGoods& goods, const BeautyGoods& saleSet);

#pragma once
#include "engine/Component.h"
#include "features/costume/shop/BeautyGoods.h"

#include <functional>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// The question before a purchase in the beauty shop. Goods with a set's discount are grouped, and show both prices.
class BeautyShopNBuyPopup : public Component {
public:
    /// Does nothing without goods. `buyReq` comes once the player agrees and has enough.
    void Show(const BeautyGoods& goods, const BeautyTotal& total, std::function<void()> buyReq);
    void Hide();
    void NameFields(Fields& f) override;

protected:
    virtual void SetDisplayData(const BeautyGoods&) {}
    virtual bool CanPay() const; // otherwise it says what to do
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

/// As the sale form shows them: the set that has the discount, then the rest, each by falling set and from the weapon
/// down to the cloak.
BeautyGoods InSaleOrder(const BeautyGoods& goods, const BeautyGoods& saleSet);

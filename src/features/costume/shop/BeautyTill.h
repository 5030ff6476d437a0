#pragma once
#include "engine/Component.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
struct BeautyTotal;
struct PayType;

/// The total price of the goods tried on in a tab of the beauty shop, and the button to buy them.
class BeautyTill : public Component {
public:
    void SetBuyIcon(const PayType* currency); // null hides the price, for tabs without goods
    void SetTotalPrice(const BeautyTotal& total, bool isBlocked);
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> buyBlockGo, totalPriceRoot, totalSalePriceRoot;
    Ref<CommonButton> buyBtn;
    Ref<Kit2dSprite> buyPriceIcon, buySalePriceIcon;
    Ref<CustomTextMesh> totalPriceText, totalSalePriceLText, totalSalePriceRText;
};

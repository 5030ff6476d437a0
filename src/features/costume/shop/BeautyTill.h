#pragma once
#include "engine/Component.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
struct BeautyTotal;
struct PayType;

/// What is tried on in a tab of the beauty shop costs that much together, and this button buys it.
class BeautyTill : public Component {
public:
    void SetBuyIcon(const PayType* currency); // null: the tab sells nothing, and no price shows
    void SetTotalPrice(const BeautyTotal& total, bool isBlocked);
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> buyBlockGo, totalPriceRoot, totalSalePriceRoot;
    Ref<CommonButton> buyBtn;
    Ref<Kit2dSprite> buyPriceIcon, buySalePriceIcon;
    Ref<CustomTextMesh> totalPriceText, totalSalePriceLText, totalSalePriceRText;
};

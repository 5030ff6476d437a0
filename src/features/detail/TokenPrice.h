#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <functional>
#include <string>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
struct GiftType;
struct PayType;

/// A row that shows a price: a name, then a plate with the currency and the amount, as wide as needed.
class TokenPrice : public Component {
public:
    void Show(const std::string& name, const PayType* payType, int price);
    float Height() const; // in world units
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSlicedSprite> backgroundPanel, pricePanel;
    Ref<CustomTextMesh> nameText, priceText;
    Ref<Kit2dSprite> tokenSprite;
    float spaceFromNameToPanel = 5, spaceFromPanelLeftToPrice = 10, spaceFromPriceToPanelRight = 5; // world units
};

/// A button with a currency, an amount and a caption.
class TokenPriceButton : public Component {
public:
    void Init(const GiftType* priceType, const std::string& price, const std::string& label);
    void SetToken(const GiftType* priceType);
    void SetPrice(const std::string& price);
    void SetLabel(const std::string& label);
    Ref<Kit2dUIItem> UIItem() const { return uiItem; }
    std::function<void()> onClick;
    void NameFields(Fields& f) override;

private:
    void OnClick();
    Ref<Kit2dUIItem> uiItem;
    Ref<Kit2dSlicedSprite> bg, tokenIcon;
    Ref<CustomTextMesh> pricetext, labelText;
};

/*
 * Draws prices in two forms: a row whose plate grows with the amount, and a button whose token,
 * price and caption can be changed separately. The row is laid out from measured text widths, so
 * each text is set before anything that depends on it is placed. Text widths and spaces are in
 * world units while sprite dimensions are in pixels, and PixelsPerUnit converts between them.
 */
#include "features/detail/TokenPrice.h"

#include "engine/Format.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(TokenPrice);
COMPONENT(TokenPriceButton);

void TokenPrice::NameFields(Fields& f) {
    f("backgroundPanel", backgroundPanel);
    f("pricePanel", pricePanel);
    f("nameText", nameText);
    f("priceText", priceText);
    f("tokenSprite", tokenSprite);
    InPixels(f, "spaceFromNameToPanel", spaceFromNameToPanel);
    InPixels(f, "spaceFromPanelLeftToPrice", spaceFromPanelLeftToPrice);
    InPixels(f, "spaceFromPriceToPanelRight", spaceFromPriceToPanelRight);
}

void TokenPrice::Show(const std::string& name, const PayType* payType, int price) {
    nameText->SetText(name);
    const Vector3 beside{nameText->GetTextWidth() + spaceFromNameToPanel, 0, 0};
    // Starting from the name's own position keeps the plate at the same height and depth as the
    // name.
    pricePanel->Object().SetLocalPosition(nameText->Object().LocalPosition() + beside);
    priceText->SetText(Format("{0:n0}", price));
    // This is where the amount ends on the plate. With the default spaces and a text 20 wide, it
    // is 20 + 10 = 30, and the plate becomes 30 + 5 = 35 units long before the conversion to
    // pixels.
    const float end = priceText->GetTextWidth() + spaceFromPanelLeftToPrice;
    priceText->Object().SetLocalPosition({end, 0, 0});
    // The plate's sprite is rotated by 90 degrees, so its length is the second dimension.
    pricePanel->SetDimensions({pricePanel->Dimensions().x, (end + spaceFromPriceToPanelRight) * PixelsPerUnit});
    // payType is read without a test, so it must not be null.
    tokenSprite->SetSprite(payType->imgId());
}

float TokenPrice::Height() const { return backgroundPanel->Dimensions().y / PixelsPerUnit; }

void TokenPriceButton::NameFields(Fields& f) {
    f("uiItem", uiItem);
    f("bg", bg);
    f("tokenIcon", tokenIcon);
    f("pricetext", pricetext);
    f("labelText", labelText);
}

void TokenPriceButton::Init(const GiftType* priceType, const std::string& price, const std::string& label) {
    SetToken(priceType);
    SetPrice(price);
    SetLabel(label);
    // Removing the handler first keeps it registered once however often Init is called; otherwise
    // one tap would run the callback several times.
    uiItem->OnClick.Remove(this, &TokenPriceButton::OnClick);
    uiItem->OnClick.Add(this, &TokenPriceButton::OnClick);
}

void TokenPriceButton::SetToken(const GiftType* priceType) {
    tokenIcon->SetSprite(CommonUtil::GetTokenImageNameFromGiftType(priceType));
}

void TokenPriceButton::SetPrice(const std::string& price) { pricetext->SetText(price); }
void TokenPriceButton::SetLabel(const std::string& label) { labelText->SetText(label); }

void TokenPriceButton::OnClick() {
    if (const auto call = onClick) call(); // copied, since the callback may replace onClick
}

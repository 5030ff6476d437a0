#include "ground/ui/widgets/controls/PriceButton.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(PriceButton);

void PriceButton::NameFields(Fields& f) {
    CommonButton::NameFields(f);
    f("freeText", freeText);
    f("coveredColor", coveredColor);
    f("shortColor", shortColor);
}

void PriceButton::ShowIcon(Kit2dSprite& sprite, const PayType& type) {
    const auto manager = OrvaneUIManager::Instance();
    const bool isGuildCoin = type.Key == ePayType::GUILD_COIN; // its first icon is that of morph seeds
    const std::string icon = isGuildCoin ? type.imgId2() : type.imgId();
    const auto scene = manager->SceneUICollectionData();
    sprite.Object().SetActive(!icon.empty());
    if (icon.empty()) return;
    // The icons of tickets are only in the second collection.
    sprite.SetSprite(scene && scene->Find(icon) ? scene : manager->EtcCollectionData(), icon);
}

void PriceButton::SetPrice(const PayType* newType, int newPrice) {
    SetPrice(newType, newPrice ? Format("{0:n0}", newPrice) : cText::GetText(freeText));
    price = newPrice;
    if (!price) m_sprite->Object().SetActive(false);
    ShowCovered();
}

void PriceButton::SetPrice(const PayType* newType, const std::string& text) {
    type = newType;
    price = 0;
    ShowIcon(*m_sprite, *type);
    SetText(text);
    ShowCovered();
}

void PriceButton::ShowCovered() {
    if (type) m_textName->SetColor(IsTooExpensive(type, price) ? shortColor : coveredColor);
}

// Checks every frame, as many things can change the balance.
void PriceButton::OnFrame() { ShowCovered(); }

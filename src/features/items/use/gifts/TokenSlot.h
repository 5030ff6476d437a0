#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A slot for a currency, a ticket, potions or experience.
class TokenSlot : public Component {
public:
    void Init(const GiftData& giftData, bool showGiftCount, std::function<void()> onClicked);
    void SetBackgroundSprite(bool bValue);

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void SetTokenSprite();

    Ref<Kit2dSprite> iconSprite;
    Ref<CustomTextMesh> count;
    Ref<class Kit2dUIItem> button;
    Ref<Kit2dSlicedSprite> backgroundSprite;
    GiftData giftData;
    std::string ownSprite; // the template's sprite, for tokens without a picture
    std::function<void()> onClicked;
};

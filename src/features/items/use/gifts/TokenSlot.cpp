#include "features/items/use/gifts/TokenSlot.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(TokenSlot);

static std::string PictureOf(E_GIFT_TYPE kind) {
    using enum E_GIFT_TYPE;
    switch (kind) {
    case GOLD: return "scene_icon_3";
    case DIA: return PayType::DIA->imgId();
    case BLUE_DIA: return PayType::BLUE_DIA->imgId();
    case BUDDY_POINT: return "Icon_2_3_Buddy";
    case HP_POTION: return "Icon_29_6_NPC";
    case MILEAGE: return "Icon_2_4_Mileage";
    case EXP: return "Icon_25_0_Exp";
    case ITEM_TICKET: return "Icon_53_0_Ticket_Item";
    case PET_TICKET: return "Icon_55_0_Ticket_Pet";
    default: return "";
    }
}

void TokenSlot::NameFields(Fields& f) {
    f("iconSprite", iconSprite);
    f("count", count);
    f("button", button);
    f("backgroundSprite", backgroundSprite);
}

void TokenSlot::OnWake() {
    ownSprite = iconSprite->SpriteName();
    button->OnClick.Add(this, [this] {
        if (const auto clicked = onClicked) clicked();
    });
}

void TokenSlot::Init(const GiftData& data, bool showGiftCount, std::function<void()> clicked) {
    giftData = data;
    onClicked = std::move(clicked);
    count->Object().SetActive(showGiftCount);
    count->SetText(Format("{0:n0}", data.item_count));
    SetTokenSprite();
}

void TokenSlot::SetTokenSprite() {
    const std::string picture = PictureOf(giftData.Kind());
    iconSprite->SetSprite(picture.empty() ? ownSprite : picture);
}

void TokenSlot::SetBackgroundSprite(bool bValue) { backgroundSprite->SetAlpha(bValue ? 1 : 0); }

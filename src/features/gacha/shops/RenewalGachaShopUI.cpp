#include "features/gacha/shops/RenewalGachaShopUI.h"
#include "game/events/FreeDrawTimers.h"

#include "features/gacha/draws/FreeDraw.h"
#include "features/gacha/shops/DropEvents.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"

COMPONENT(RenewalGachaProduct);
COMPONENT(RenewalGachaShopUI);

using GachaShopService::GachaType;

static GachaType SelectGachaType(const CashShopData& product) {
    using enum GachaType;
    if (const FreeDraw* free = FreeDraw::Of(product)) return free->gachaType;
    switch (product.id) {
    case 1: case 2: case 3: case 4: return Pet;
    case 5: case 6: case 149: return Item;
    case 4001: case 4002: case 4003: case 4004: return Costume;
    case 4005: case 4006: return Premium_Pet;
    case 4007: case 4008: return Premium_Item;
    case 4009: case 4010: return Premium_Costume;
    default: return Default;
    }
}

// Cards.

void RenewalGachaProduct::NameFields(Fields& f) {
    GachaProductCard::NameFields(f);
    f("titleBackSprite", titleBackSprite);
    f("tradableTMesh", tradableTMesh);
}

void RenewalGachaProduct::SetLook(const CashShopData& row) {
    constexpr int tradableText = 269383, boundText = 269384;
    const ePayType currency{row.pay_type};
    const bool isDia = currency == ePayType::DIA, isBlue = currency == ePayType::BLUE_DIA;
    const GachaType kind = SelectGachaType(row);
    using enum GachaType;
    const char* sign = kind == Pet || kind == Premium_Pet           ? "pet"
                       : kind == Item || kind == Premium_Item       ? "equip"
                       : kind == Costume || kind == Premium_Costume ? "cos"
                                                                    : nullptr;
    if (sign) Product->SetSprite(Format("top_{0}_{1}", sign, isBlue ? "special" : "normal"));
    titleBackSprite->SetSprite(isDia ? "title_2" : "title_1");
    tradableTMesh->SetText(cText::GetText(isBlue ? tradableText : boundText));
    if (isDia || isBlue || currency == ePayType::BUDDY || currency == ePayType::ELLY)
        GachaButton->SetBackground(isDia ? "pink_btn" : "blue_btn");
}

// Shop.

const GachaShopWindow::Rules& RenewalGachaShopUI::Way() const {
    static constexpr Rules way{.holdsNotices = false, .countsPets = false, .countsEmpty = true, .alwaysThanks = false,
                               .eventOf = DropEvents::OfLaterProducts, .asksForEvents = true,
                               .show = [](const Prizes& prizes, const CashShopData& product) {
                                   return ShowInMachine(prizes.Cards(false), SelectGachaType(product));
                               }};
    return way;
}

bool RenewalGachaShopUI::HasFreePet() const { return FreeDrawTimers::Instance()->IsPetGachaActive(); }

RenewalGachaShopUI::Targets RenewalGachaShopUI::GetPetTargets(const std::vector<int>& ids) {
    Targets targets;
    for (const int id : ids)
        if (const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(id))
            targets.emplace_back(*pet, false, false);
    return targets;
}

RenewalGachaShopUI::Targets RenewalGachaShopUI::GetItemTargets(const std::vector<int>& ids) {
    Targets targets;
    for (const int id : ids)
        if (const ItemGameData* item = ItemDataManager::Instance()->GetItemData(id))
            targets.emplace_back(*item, 1, false, false, false);
    return targets;
}

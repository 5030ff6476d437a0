#include "features/gacha/shops/GachaShopUI.h"
#include "game/events/FreeDrawTimers.h"

#include "features/gacha/shops/DropEvents.h"
#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/ui/widgets/popups/TellBriefly.h"

COMPONENT(GachaProduct);
COMPONENT(GachaShopUI);

void GachaProduct::NameFields(Fields& f) {
    GachaProductCard::NameFields(f);
    f("Background", Background);
    f("HotTag", HotTag);
    f("NewTag", NewTag);
    f("BestTag", BestTag);
}

void GachaProduct::SetLook(const CashShopData& row) {
    constexpr uint8_t hot = 1, best = 2, isNew = 4;
    const ePayType currency{row.pay_type};
    const bool isDia = currency == ePayType::DIA;
    if (isDia || currency == ePayType::BUDDY || currency == ePayType::ELLY) {
        Background->SetSprite(currency == ePayType::BUDDY ? "gacha_window_6" : "gacha_window_5");
        Product->SetSprite(isDia ? "gacha_window_8" : "gacha_window_7");
        GachaButton->SetBackground(isDia ? "c_btn_4" : "c_btn_6");
    }
    if (row.id == 5 || row.id == 149) Background->SetSprite("gacha_window_9");
    HotTag->SetActive(row.state & hot);
    NewTag->SetActive(row.state & isNew);
    BestTag->SetActive(row.state & best);
}

const GachaShopWindow::Rules& GachaShopUI::Way() const {
    static constexpr Rules way{.holdsNotices = false, .countsPets = false, .countsEmpty = true, .alwaysThanks = false,
                               .eventOf = DropEvents::OfFirstProducts, .asksForEvents = true,
                               .show = [](const Prizes& prizes, const CashShopData&) {
                                   return ShowInMachine(prizes.Cards(false), GachaShopService::GachaType::Default);
                               }};
    return way;
}

bool GachaShopUI::ShowsInOneRow() const { return Project::ContainProjectType(ProjectType::Tessary_JPN); }
bool GachaShopUI::HasFreePet() const {
    const auto draws = FreeDrawTimers::Instance();
    return draws->IsPetGachaActive() || draws->IsNormalPetGachaAvail();
}

void GachaShopUI::RequestTutorial(const std::vector<int>& petID, std::function<void()> afterWork) {
    EffectManager::Instance()->CreatePetGachaUI(petID, 0, {false}, [afterWork] {
        TellBriefly(PurchaseTexts::Bought, 1.5f);
        if (afterWork) afterWork();
    });
}

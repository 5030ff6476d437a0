#include "features/gacha/draws/FreeDraw.h"

#include "game/Window.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/FreeDrawTimers.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/shops/CashShopData.h"

using enum GachaShopService::GachaType;

static Ref<FreeDrawTimers> Timers() { return FreeDrawTimers::Instance(); }

static const FreeDraw draws[] = {
    {31, 200, 1, Pet, 1, [] { return Timers()->IsPetGachaActive(); }, [] { return Timers()->FreePetTime(); },
     [] { Timers()->SetFreePetTime(BasisType::FREE_PRIMIUM_PET_COOLTIME->GetInt()); }},
    {32, 202, 5, Item, 4, [] { return Timers()->IsItemGachaActive(); }, [] { return Timers()->FreeItemTime(); },
     [] { Timers()->SetFreeItemTime(BasisType::FREE_PRIMIUM_ITEM_COOLTIME->GetInt()); }},
    {33, 201, 3, Pet, 1, [] { return Timers()->IsNormalPetGachaAvail(); },
     [] { return Timers()->FreeNormalPetLeftTime(); },
     [] {
         Timers()->ResetNormalPetTime();
         Timers()->FreeNormalPetCnt--;
     }},
    {34, 203, 6, Item, 0, [] { return Timers()->FreeNormalItemCnt > 0 && Timers()->FreeNormalItemLeft() <= 0; },
     [] { return Timers()->FreeNormalItemLeft(); }, [] { Timers()->FreeNormalItemCnt--; }},
    {35, 0, 0, Premium_Pet, 1, [] { return Timers()->IsBlueDiaPetGachaActive(); },
     [] { return Timers()->FreeBlueDiaPetTime(); },
     [] { Timers()->SetFreeBlueDiaPetTime(BasisType::FREE_BLUE_DIA_PET_COOL_TIME->GetInt()); }},
    {36, 0, 0, Premium_Item, 4, [] { return Timers()->IsBlueDiaItemGachaActive(); },
     [] { return Timers()->FreeBlueDiaItemTimeDate(); },
     [] { Timers()->SetFreeBlueDiaItemTimeDate(BasisType::FREE_BLUE_DIA_ITEM_COOL_TIME->GetInt()); }},
};

static const FreeDraw* Find(auto value, auto member) {
    const auto found = std::ranges::find(draws, value, member);
    return value && found != std::end(draws) ? found : nullptr;
}
const FreeDraw* FreeDraw::Of(const CashShopData& product) { return Find(product.goods_type, &FreeDraw::goodsType); }
const FreeDraw* FreeDraw::BesidePaid(int product) { return Find(product, &FreeDraw::paidProduct); }

void FreeDraw::Drawn() const {
    wait();
    if (achievement) AchieveDataManager::Instance()->ItemChoiceCheck(achievement);
    Timers()->NoticeFreeGacha();
}

static TextReplacer ClockText(int text, int64_t left) {
    const auto two = [](int64_t number) { return Format("{0:D2}", std::max<int64_t>(number, 0)); };
    TextReplacer clock;
    clock.SetText(cText::GetText(text));
    clock.AddValue("{hour}", two(left / 3600))
        .AddValue("{minute}", two(left / 60 % 60))
        .AddValue("{second}", two(left % 60));
    return clock;
}
std::string FreeDraw::HoursLeft() const {
    constexpr int hoursText = 262726;
    if (isReady()) return {}; // no waiting time to show: the draw is available now
    return ClockText(hoursText, secondsLeft()).Replace();
}
std::string FreeDraw::MinutesLeft() const {
    constexpr int minutesText = 262727, nowText = 934198;
    return ClockText(isReady() ? nowText : minutesText, secondsLeft())
        .AddValue("{count}", Timers()->FreeNormalPetCnt)
        .AddValue("{max_count}", BasisType::FREE_NORMAL_PET_COUNT->GetInt())
        .Replace();
}

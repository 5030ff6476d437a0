// The text and action of each button in the upper menu.
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/menu/BFMenuUI.h"
#include "game/menu/MenuActions.h"
#include "game/menu/TimerUI.h"
#include "game/menu/UpperMenuListUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace {

using B = UpperMenuListUI::ButtonType;
using M = MenuItemType;

constexpr int MarketPlaceText = 263408;

// Turns a menu entry into a function without parameters, so that its address fits the plain
// function pointer in ButtonRow.
template <M entry> void Entry() { BFMenuUI::OpenUI(entry); }

// From this menu, the market only opens in towns.
void OpenMarketInTown() {
    // With a limit of 30, a hero of level 29 skips the map check and goes straight to the market
    // entry. At level 30, the hero gets the popup outside a SAFETY_ZONE map, and inside one auto
    // play stops before the entry opens. A limit of -1 skips the check at every level.
    const int limit = BasisType::MARKET_LEVEL_LIMIT->GetInt();
    const auto own = OwnCharacter();
    if (!own) return;
    if (limit != -1 && own->userCharacterData->Level() >= limit) {
        const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
        // A missing map counts as being outside a town.
        if (!map || map->eMapInfoType != MapInfoType::SAFETY_ZONE) return OrvaneUIManager::YesPopup(MarketPlaceText);
        own->playerAI->StopAuto();
    }
    Entry<M::Exchange>();
}

// The defaults carry meaning: caption 0 keeps the text that the template gave the button, and a
// null action means that the table has nothing to run for it.
struct ButtonRow {
    B type;
    int caption = 0;
    void (*action)() = nullptr;
};

// clang-format off
constexpr ButtonRow buttonRows[] = {
    {B::Empty},
    {B::Beauty,            260924, Entry<M::BeautyShop>},
    {B::GachaShop,         260925, Entry<M::GachaShop>},
    {B::CashShop,          260926, Entry<M::CashShop>},
    {B::Minimap,           261919},
    {B::Setting,           260931, Entry<M::GameSetting>},
    {B::Mission,           262136},
    {B::Achievements,      260914, Entry<M::Achievement>},
    {B::DailyMission,      262137, Entry<M::DailyMission>},
    {B::BookSelect,        260917, Entry<M::Book>},
    {B::MonsterBook},
    {B::PetBook},
    {B::ItemBook},
    {B::House,             261927, Entry<M::MyRoom>},
    {B::Battle,            262145},
    {B::MultiDungeon,      260932, Entry<M::Dungeon>},
    {B::PVP,               260933, Entry<M::PVP>},
    {B::Community,         262138},
    {B::Guild,             260936, Entry<M::Guild>},
    {B::Friend,            260937, Entry<M::Friend>},
    {B::Skill,             262139},
    {B::SkillTree,         262140, Entry<M::SkillTree>},
    {B::SkillBatch,        262141, Entry<M::SkillEquiptment>},
    {B::Ranking,           262423, Entry<M::Ranking>},
    {B::PackageShop,       262439, Entry<M::PackageShop>},
    {B::HotTime,           0,      Entry<M::HotTime>},
    {B::EventButton,       0,      Entry<M::Event>},
    {B::Exit,              0,      TimerUI::AskToExit},
    {B::FieldMenuToggleButton},
    {B::Exchange,          263350, OpenMarketInTown},
    {B::Social,            262217},
    {B::Bluetooth,         0,      Entry<M::Bluetooth>},
    {B::Line,              0,      Entry<M::Line>},
    {B::Facebook,          0,      Entry<M::Facebook>},
    {B::GuildShop,         263428, Entry<M::GuildShop>},
    {B::BattleSetting,     263650, Entry<M::BattleSetting>},
    {B::GuideAchieve,      263677, Entry<M::AchievingGuide>},
    {B::CostumeCollection, 263948, Entry<M::CostumeBook>},
    {B::Nightmare,         269457},
    {B::NightmareQuest,    269457, [] { MenuActions::OpenNightmareQuest(); }},
    {B::NightmareExchange, 269485, [] { MenuActions::OpenNightmareExchange(); }},
};
// clang-format on

const ButtonRow& ButtonRowOf(B type) {
    // Searches by type, so the order of the rows is free except for the first: a type without a
    // row gets the Empty row, which has neither caption nor action. Callers can thus use the
    // result without a check.
    const auto found = std::ranges::find(buttonRows, type, &ButtonRow::type);
    return found == std::end(buttonRows) ? buttonRows[0] : *found;
}

} // namespace

std::string UpperMenuListUI::GetBtnTextName(ButtonType type) {
    // Init takes the empty string as a sign to leave the button's text alone.
    return ButtonRowOf(type).caption ? cText::GetText(ButtonRowOf(type).caption) : "";
}

void UpperMenuListUI::OpenAchievements() { Entry<M::Achievement>(); }

void UpperMenuListUI::RunAction(ButtonType type) {
    if (const auto action = ButtonRowOf(type).action) action();
    // Handled here and not in the table, because the table's functions take no parameters and so
    // can't reach this menu object.
    if (type == B::FieldMenuToggleButton) ToggleMenu();
    // These three close the open strip once their action has run. Other entries leave the strip
    // alone, apart from the toggle, whose Repaint clears it.
    if (type == B::Bluetooth || type == B::Line || type == B::Facebook) ClearSideMenu();
}

// What each button of the upper menu says and does.
#include "character/player/CharacterManager.h"
#include "character/player/PlayerCharacterInit.h"
#include "character/player/controls/AutoButtonUI.h"
#include "core/edition/Project.h"
#include "core/edition/ProjectSettingInfo.h"
#include "costume/CostumeWindows.h"
#include "data/tables/constants/BasisType.h"
#include "data/tables/maps/MAPDATA.h"
#include "data/texts/TextReplacer.h"
#include "data/user/account/AccountDataManager.h"
#include "field/MultiGameManager.h"
#include "gacha/GachaShopService.h"
#include "guild/GuildManager.h"
#include "hud/BFMenuUI.h"
#include "hud/BattleFieldUI.h"
#include "hud/TimerUI.h"
#include "hud/menu/OpenFromHud.h"
#include "hud/menu/UpperMenuListUI.h"
#include "shop/CashShopService.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/manager/CreateData.h"
#include "ui/framework/manager/OrvaneUIManager.h"
#include "ui/framework/manager/UIControlType.h"
#include "world/GameSettingsManager.h"

namespace {

using B = UpperMenuListUI::ButtonType;
using G = eGuideTutorial;
using W = UIControlType;
using S = UIScreen;

constexpr int NoSharingText = 260446, NoGuildText = 263488;
constexpr int MarketClosedText = 263345, MarketLevelText = 263344, MarketPlaceText = 263408;

void Tell(int textId) { OrvaneUIManager::YesPopup(cText::GetText(textId)); }
bool HasGuild() { return GuildManager::Instance()->g_ClientHasGuild(); }
// Can be null, so callers test it before they read the map.
const MAPDATA* Map() { return GameSettingsManager::Instance()->CurCurMapData(); }

// Without a key, the request carries only the window type. The value travels as std::any, which
// gives it back only as the exact type put in: DungeonMenu has to be read as a MenuItemType, not
// as an int.
void OpenWith(const UIControlType* type, const std::string& key = {}, std::any value = {}) {
    const auto request = std::make_shared<CreateData>(type);
    if (!key.empty()) request->Put(key, std::move(value));
    OpenFromHud(request);
}

void EnterHouse() {
    const auto own = CharacterManager::Instance()->CurrentUserCharacterData();
    if (!own) return;
    // Auto play stops before the character leaves the field. The button is absent while there is
    // no field.
    if (const auto button = BattleFieldUI::Instance()->autoButtonUI) button->StopAutoMode();
    MultiGameManager::Instance()->EnterHouse(AccountDataManager::Instance()->UserID, own->CID, "");
}

// Goes through the conditions one by one and tells the player about the first that fails; only a
// missing character ends it silently. Auto play stops only when the window really opens, so a
// refusal doesn't interrupt it.
void Market() {
    const int limit = BasisType::MARKET_LEVEL_LIMIT->GetInt();
    const auto own = CharacterManager::Instance()->PlayerCharacter();
    if (!own) return;
    // Has to come before the level test: no level is below -1, so a closed market would pass that
    // test.
    if (limit == -1) return Tell(MarketClosedText);
    // With a limit of 30, level 29 gets the message with the number 30 filled in, and level 30
    // goes on.
    if (own->userCharacterData->Level() < limit) {
        TextReplacer text = TextLocalizerExtensions::GetReplacer(cText::GetText(MarketLevelText));
        OrvaneUIManager::YesPopup(text.AddValue(ReplacingValueType::LEVEL, limit).Replace());
        return;
    }
    // An unknown map counts as the wrong place.
    if (!Map() || Map()->eMapInfoType != MapInfoType::SAFETY_ZONE) return Tell(MarketPlaceText);
    own->playerAI->StopAuto();
    OpenFromHud(W::GAME_POPUP_EXCHANGE);
}

// Opens the window only if the current edition is known and has this option checked. In both other
// cases the player gets the same message.
void Share(ProjectOptionType option, const UIControlType* window) {
    const auto edition = Project::curProjectInfo();
    if (edition && edition->IsCheckOption(option)) OpenFromHud(window);
    else Tell(NoSharingText);
}

void GuildShop() {
    if (HasGuild()) OpenFromHud(S::WINDOW_GUILDSHOP);
    else Tell(NoGuildText);
}

void CostumeBook() {
    if (const auto own = CharacterManager::Instance()->CurrentUserCharacterData())
        Window_NewCostumeBook::Open(AccountDataManager::Instance()->UserID, own->CID, own->Name());
}

// Outside a nightmare map, or without a map, this opens the window GAME_POPUP_NIGHTMARE_NAVI;
// inside one, it opens the quest window.
void NightmareQuest() {
    if (!Map() || !Map()->IsNightmareMap) return OpenWith(W::GAME_POPUP_NIGHTMARE_NAVI);
    // Hands over the address of the account manager's own record, not a copy, so the record must
    // stay in place while the window uses it.
    OpenWith(W::GAME_POPUP_NIGHTMARE_UI, "NIGHTMARE_SERVICE_QUEST", &AccountDataManager::Instance()->NightmareInfo);
}

void NightmareExchange() {
    OpenWith(W::GAME_POPUP_NIGHTMARE_EXCHANGE, "NIGHTMARE_SERVICE", &AccountDataManager::Instance()->NightmareInfo);
}

void Beauty() { Window_Beauty_Shop::Open(BeautyShopType::COSTUME); }
// Asks for the current window at each tap. The table below couldn't do that, as its windows are
// fixed when it is first built.
void GachaShop() { OpenFromHud(GachaShopService::GetCurrentGachaShopUIType()); }
void CashShop() { OpenFromHud(CashShopService::GetCurrentCashShopUIType()); }
void Dungeons() { OpenWith(W::MENU_POPUP_UI, "MENU_ITEM_TYPE", BFMenuUI::MenuItemType::DungeonMenu); }
// Members and players without a guild get different windows, so unlike the guild shop this needs
// no message.
void Guild() { OpenFromHud(HasGuild() ? W::WINDOW_GUILD_PARTICIPANT : W::WINDOW_GUILD_NONE_PARTICIPANT); }
void Line() { Share(ProjectOptionType::ShareLine, W::GAME_POPUP_SHARE_TO_LINE); }
void Facebook() { Share(ProjectOptionType::ShareFacebook, W::GAME_POPUP_SHARE_TO_FACEBOOK); }
void BattleSetting() {
    const bool withPotion = BasisType::POTION_USE_TYPE->GetInt() != 0;
    OpenFromHud(withPotion ? W::GAME_POPUP_AUTOSETTING_WITH_POTION : W::GAME_POPUP_AUTOSETTING);
}

// One button of the menu. A caption of 0 means no text, an empty action means that RunAction has
// nothing to call, and without a gate the action is not held back.
struct Row {
    B type;
    int caption = 0;
    std::function<void()> action = {};
    std::optional<G> gate = {}; // the content that must be open
};

// Finds the row of a button. The table is static, so the returned reference stays valid, and it is
// built only once, at the first call.
const Row& RowOf(B type) {
    // Makes an action that opens one fixed window. Taking the address of what the window pointer
    // refers to works for plain and smart pointers alike, but keeps only that address, so the
    // window type must outlive the table.
    const auto opens = [](const auto& window) { return [which = &*window] { OpenFromHud(which); }; };
    // clang-format off
    static const Row rows[] = {
        {B::Empty},
        {B::Beauty,            260924, Beauty},
        {B::GachaShop,         260925, GachaShop},
        {B::CashShop,          260926, CashShop},
        {B::Minimap,           261919},
        {B::Setting,           260931, opens(W::GAME_POPUP_SETTING)},
        {B::Mission,           262136},
        {B::Achievements,      260914, UpperMenuListUI::OpenAchievements},
        {B::DailyMission,      262137, opens(W::GAME_POPUP_DAILYMISSION)},
        {B::BookSelect,        260917, opens(S::GAME_POPUP_BOOK_SELECT), G::PetBook},
        {B::MonsterBook},
        {B::PetBook},
        {B::ItemBook},
        {B::House,             261927, EnterHouse, G::Housing},
        {B::Battle,            262145},
        {B::MultiDungeon,      260932, Dungeons, G::Dungeon},
        {B::PVP,               260933, opens(W::WINDOW_PVP_MAIN), G::PVP},
        {B::Community,         262138},
        {B::Guild,             260936, Guild, G::Guild},
        {B::Friend,            260937, opens(S::GAME_POPUP_FRIEND_DEFAULT), G::Friend},
        {B::Skill,             262139},
        {B::SkillTree,         262140, opens(W::WINDOW_SKILLTREE)},
        {B::SkillBatch,        262141, opens(W::GAME_POPUP_SKILLTREE_EQUIP)},
        {B::Ranking,           262423, opens(W::GAME_POPUP_RANKING)},
        {B::PackageShop,       262439, opens(W::WINDOW_PACKAGESHOP)},
        {B::HotTime,           0,      opens(W::GAME_POPUP_FIELD_HOT_TIME)},
        {B::EventButton,       0,      opens(W::GAME_POPUP_EVENTBOARD)},
        {B::Exit,              0,      TimerUI::AskToExit},
        {B::FieldMenuToggleButton},
        {B::Exchange,          263350, Market},
        {B::Social,            262217},
        {B::Bluetooth,         0,      opens(S::GAME_POPUP_FRIEND_BLUETOOTH), G::Friend},
        {B::Line,              0,      Line},
        {B::Facebook,          0,      Facebook},
        {B::GuildShop,         263428, GuildShop},
        {B::BattleSetting,     263650, BattleSetting},
        {B::GuideAchieve,      263677, opens(W::GAME_POPUP_GUIDE_ACHIEVE)},
        {B::CostumeCollection, 263948, CostumeBook},
        {B::Nightmare,         269457},
        {B::NightmareQuest,    269457, NightmareQuest},
        {B::NightmareExchange, 269485, NightmareExchange},
    };
    // clang-format on
    const auto found = std::ranges::find(rows, type, &Row::type);
    // A type without a row is treated like Empty, with neither text nor action. Empty must
    // therefore stay the first row.
    return found == std::end(rows) ? rows[0] : *found;
}

// A closed one tells the player why.
bool IsOpen(G content) { return TutorialManager::Instance()->GetOpenContents(content, true); }

} // namespace

// Gives an empty text for a caption of 0, as with HotTime, which has an action but no caption.
std::string UpperMenuListUI::GetBtnTextName(ButtonType type) {
    return RowOf(type).caption ? cText::GetText(RowOf(type).caption) : "";
}

// Tests the gate itself, since its row names none. A call from outside the menu is held back in
// the same way.
void UpperMenuListUI::OpenAchievements() {
    if (IsOpen(G::Achieve)) OpenFromHud(W::GAME_POPUP_ACHIEVEMENT);
}

// Runs the row's action first and then what concerns the menu itself, because the actions in the
// table know no menu object.
void UpperMenuListUI::RunAction(ButtonType type) {
    const Row& row = RowOf(type);
    // The gate comes after the test for an action because asking can show the player a message.
    // For Friend, a closed gate means that message and no window.
    if (row.action && (!row.gate || IsOpen(*row.gate))) row.action();
    if (type == B::FieldMenuToggleButton) ToggleMenu();
    // This doesn't depend on the gate: a tap on Bluetooth clears the side menu even if its window
    // stayed closed.
    if (type == B::Bluetooth || type == B::Line || type == B::Facebook) ClearSideMenu();
}

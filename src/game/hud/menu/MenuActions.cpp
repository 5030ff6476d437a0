#include "game/hud/menu/MenuActions.h"

// What each entry of the field's menu does.
#include "features/housing/scene/HouseCommands.h"

#include "app/services/device/NaverSDKHelper.h"
#include "app/services/signin/SocialNetworkInfo.h"
#include "app/services/signin/SocialNetworkManager.h"
#include "features/costume/CostumeWindows.h"
#include "features/events/Game_Popup_Attendance.h"
#include "features/gacha/GachaShopService.h"
#include "features/growth/sheet/Window_Character_Info.h"
#include "features/guild/GuildManager.h"
#include "features/items/bag/Window_Item_Inventory.h"
#include "features/pet/window/Window_Pet_Inventory.h"
#include "features/shop/cash/CashShopService.h"
#include "features/social/friends/FriendMainWindow.h"
#include "features/tutorial/TutorialManager.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/field/MultiGameManager.h"
#include "game/hud/BFMenuUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/QuestRequests.h"
#include "game/user/account/AccountDataManager.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/ReturnMapService.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettingInfo.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

using namespace MenuActions;

namespace {

using Control = Ref<OrvaneUIControl>;
using M = MenuItemType;
using G = eGuideTutorial;
using W = UIControlType;

constexpr int NotHereText = 263113, LevelText = 263344, MarketClosedText = 263345, NoGuildText = 263488;
constexpr int NoSharingText = 260446, NotLinkedText = 262493, FallenText = 917241, TravellingText = 917242;

Control Tell(int textId) { return OrvaneUIManager::YesPopup(cText::GetText(textId)); }
auto Own() { return CharacterManager::Instance()->CurrentUserCharacterData(); }
bool HasGuild() { return GuildManager::Instance()->g_ClientHasGuild(); }

Control OpenWith(const UIControlType* type, const std::string& key = {}, std::any value = {}) {
    const auto request = std::make_shared<CreateData>(type);
    if (!key.empty()) request->Put(key, std::move(value));
    return OrvaneUIManager::OpenUIControl(request);
}

bool RefusedHere() {
    const bool limited = GameSettingsManager::Instance()->IsTimeLimitField;
    if (limited) BFMenuUI::OpenDisablePopup();
    return limited;
}

/// The message that says so, if the character is below this level.
Control RefuseBelow(int level) {
    if (Own() && Own()->Level() >= level) return nullptr;
    TextReplacer text = TextLocalizerExtensions::GetReplacer(cText::GetText(LevelText));
    return OrvaneUIManager::YesPopup(text.AddValue(ReplacingValueType::LEVEL, level).Replace());
}

Control OpenGroup(M group) { return OpenWith(W::MENU_POPUP_UI, "MENU_ITEM_TYPE", group); }
Control GroupOutsideLimitedFields(M group) { return RefusedHere() ? nullptr : OpenGroup(group); }

Control Market() {
    const Control refusal = RefuseMarket();
    return refusal ? refusal : OrvaneUIManager::OpenUIControl(W::GAME_POPUP_EXCHANGE);
}

Control Nightmare(Control (*open)()) {
    const Control refusal = RefuseBelow(BasisType::NIGHTMARE_LEVEL_LIMIT->GetInt());
    return refusal ? refusal : open();
}

Control Share(ProjectOptionType option, const UIControlType* window) {
    const auto edition = Project::curProjectInfo();
    return edition && edition->IsCheckOption(option) ? OrvaneUIManager::OpenUIControl(window) : Tell(NoSharingText);
}

Control ReturnToTown() {
    using enum ReturnMapServiceResult;
    const auto own = CharacterManager::Instance()->PlayerCharacter();
    if (!own) return nullptr;
    switch (ReturnMapService(own).RequestReturnMap()) {
    case DeadState: return Tell(FallenText);
    case NoGold: return OrvaneUIManager::OpenCostUIControl(W::GAME_POPUP_BUY_ELLY);
    case MapChanging: return Tell(TravellingText);
    default: return nullptr;
    }
}

Control BattleSetting() {
    const bool withPotion = BasisType::POTION_USE_TYPE->GetInt() != 0;
    return OrvaneUIManager::OpenUIControl(withPotion ? W::GAME_POPUP_AUTOSETTING_WITH_POTION : W::GAME_POPUP_AUTOSETTING);
}

Control Attendance() {
    return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Attendance>(AccountDataManager::Instance()->AttendanceRewardID));
}

Control GuildShop() {
    if (HasGuild()) return OrvaneUIManager::OpenUIControl(W::WINDOW_GUILDSHOP);
    return OrvaneUIManager::YesPopup(cText::GetText(NoGuildText), [] { OrvaneUIManager::OpenUIControl(W::WINDOW_GUILD); });
}

void House() {
    if (!RefusedHere()) EnterOwnHouse();
}

void CostumeBook() {
    if (Own()) Window_NewCostumeBook::Open(AccountDataManager::Instance()->UserID, Own()->CID, Own()->Name());
}

void PlatformAchievements() {
    constexpr auto games = ePlatformType::GOOGLE_PLAY;
    const bool linked = std::ranges::count(SocialNetworkManager::userSocialNetworks(), games) > 0;
    if (const auto provider = linked ? SocialNetworkManager::GetSocialNetwork(games) : nullptr)
        provider->OpenAchievementUI();
    else Tell(NotLinkedText);
}

/// A window's type, or a function with or without a window for its result.
struct Action : std::function<Control()> {
    template <class What>
    Action(const What& what) {
        function& run = *this;
        if constexpr (!std::is_invocable_v<What>) run = [what] { return OrvaneUIManager::OpenUIControl(what); };
        else if constexpr (std::is_void_v<std::invoke_result_t<What>>) run = [f = +what] { f(); return Control(); };
        else run = +what;
    }
};

struct EntryRow {
    M type;
    Action action;
    std::optional<G> gate = {}; // the content that must be open; a closed one tells the player why
};

const EntryRow* EntryRowOf(M type) {
    using Option = ProjectOptionType;
    // clang-format off
    static const EntryRow rows[] = {
        {M::HotTime,           W::GAME_POPUP_FIELD_HOT_TIME},
        {M::BeautyShop,        [] { return Window_Beauty_Shop::Open(BeautyShopType::COSTUME); }},
        {M::GachaShop,         [] { return OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType()); }},
        {M::CashShop,          [] { return OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()); }},
        {M::PackageShop,       W::WINDOW_PACKAGESHOP},
        {M::AchievingGuide,    W::GAME_POPUP_GUIDE_ACHIEVE},
        {M::GroupPurchase,     W::GAME_POPUP_GROUP_PURCAHSE_UI},
        {M::Exchange,          Market},
        {M::Event,             W::GAME_POPUP_EVENTBOARD},
        {M::Minimap,           [] { BattleFieldUI::Instance()->ShowMapUI(); }},
        {M::GameSetting,       W::GAME_POPUP_SETTING},
        {M::MyRoom,            House, G::Housing},
        {M::Dungeon,           [] { return OpenGroup(M::DungeonMenu); }, G::Dungeon},
        {M::PVP,               W::WINDOW_PVP_MAIN, G::PVP},
        {M::CostumeBook,       CostumeBook},
        {M::Achievement,       W::GAME_POPUP_ACHIEVEMENT, G::Achieve},
        {M::DailyMission,      W::GAME_POPUP_DAILYMISSION},
        {M::Ranking,           W::GAME_POPUP_RANKING},
        {M::Book,              W::GAME_POPUP_BOOK_SELECT, G::PetBook},
        {M::GuildShop,         GuildShop},
        {M::Guild,             OpenOwnGuild, G::Guild},
        {M::Friend,            W::GAME_POPUP_FRIEND, G::Friend},
        {M::SkillTree,         W::WINDOW_SKILLTREE},
        {M::SkillEquiptment,   W::GAME_POPUP_SKILLTREE_EQUIP},
        {M::BattleSetting,     BattleSetting},
        {M::Bluetooth,         [] { return OrvaneUIManager::OpenUIControl(std::make_shared<Window_Friend_UI_Bluetooth>()); }, G::Friend},
        {M::Line,              [] { return Share(Option::ShareLine, W::GAME_POPUP_SHARE_TO_LINE); }},
        {M::Facebook,          [] { return Share(Option::ShareFacebook, W::GAME_POPUP_SHARE_TO_FACEBOOK); }},
        {M::Attendance,        Attendance},
        {M::ConnectReward,     W::GAME_POPUP_CONNECT_REWARD},
        {M::RestReward,        W::GAME_POPUP_REST_REWARD},
        {M::Bingo,             W::GAME_POPUP_BINGO},
        {M::NaverCafe,         [] { NaverSDKHelper::OpenNaverView(NaverPageType::Home, {}); }},
        {M::AccountLinkAchievement, PlatformAchievements},
        {M::Quest,             [] { return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(1)); }},
        {M::ItemInven,         [] { return Window_Item_Inventory::Open(true, 0, true); }},
        {M::PetInven,          [] { return Window_Pet_Inventory::Open(0); }},
        {M::Mail,              W::GAME_POPUP_MAIL},
        {M::CharStat,          [] { return Window_Character_Info::Open(0, true); }},
        {M::NightmareQuest,    [] { return Nightmare(OpenNightmareQuest); }},
        {M::NightmareExchange, [] { return Nightmare(OpenNightmareExchange); }},
        {M::ReturnMap,         ReturnToTown},
        {M::DirectCraft,       [] { return OpenWith(W::DIRECT_CRAFT_POPUP); }},
        {M::ShopMenu,          [] { return OpenGroup(M::ShopMenu); }},
        {M::ChallengeMenu,     [] { return GroupOutsideLimitedFields(M::ChallengeMenu); }},
        {M::DungeonMenu,       [] { return GroupOutsideLimitedFields(M::DungeonMenu); }},
        {M::BookMenu,          [] { return OpenGroup(M::BookMenu); }},
        {M::PetBook,           W::GAME_POPUP_PET_BOOK, G::PetBook},
        {M::MonsterBook,       W::GAME_POPUP_MONSTER_BOOK, G::MonsterBook},
        {M::ItemBook,          W::WINDOW_ITEMBOOK, G::ItemBook},
        {M::DayDungeon,        W::WINDOW_DAY_DUNGEON},
        {M::MultiDuneon,       W::GAME_POPUP_DUNGEON_SELECT},
        {M::MonsterTower,      W::WINDOW_INFINITE_TOWER},
        {M::ResourceDungeon,   W::WINDOW_EXP_DUNGEON},
    };
    // clang-format on
    const auto found = std::ranges::find(rows, type, &EntryRow::type);
    return found == std::end(rows) ? nullptr : found;
}

} // namespace

Control BFMenuUI::OpenUI(MenuItemType type) {
    const EntryRow* row = EntryRowOf(type);
    if (!row || (row->gate && !TutorialManager::Instance()->GetOpenContents(*row->gate, true))) return nullptr;
    return row->action();
}

void BFMenuUI::OpenDisablePopup() { Tell(NotHereText); }

Control MenuActions::RefuseMarket() {
    const int limit = BasisType::MARKET_LEVEL_LIMIT->GetInt();
    return limit == -1 ? Tell(MarketClosedText) : RefuseBelow(limit);
}

Control MenuActions::OpenNightmareQuest() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map || !map->IsNightmareMap) return OpenWith(W::GAME_POPUP_NIGHTMARE_NAVI);
    INightmareQuestService* const service = &AccountDataManager::Instance()->NightmareInfo;
    return OpenWith(W::GAME_POPUP_NIGHTMARE_UI, "NIGHTMARE_SERVICE_QUEST", service);
}

Control MenuActions::OpenNightmareExchange() {
    INightmareQuestService* const service = &AccountDataManager::Instance()->NightmareInfo;
    return OpenWith(W::GAME_POPUP_NIGHTMARE_EXCHANGE, "NIGHTMARE_SERVICE", service);
}

Control MenuActions::OpenOwnGuild() {
    return OrvaneUIManager::OpenUIControl(HasGuild() ? W::WINDOW_GUILD_PARTICIPANT : W::WINDOW_GUILD_NONE_PARTICIPANT);
}

void MenuActions::EnterOwnHouse() {
    if (!Own()) return;
    StopAutoPlay();
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own()->CID, "");
}

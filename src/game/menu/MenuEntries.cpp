#include "game/menu/MenuEntries.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterManager.h"
#include "game/guild/GuildManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/menu/MenuActions.h"
#include "game/quest/QuestRequests.h"
#include "game/travel/ReturnMapService.h"
#include "game/travel/map/MapUIController.h"
#include "game/tutorial/GuideTutorialData.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettingInfo.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/requests/CashShopService.h"
#include "user/requests/CostumeWindows.h"
#include "user/requests/GachaShopService.h"
#include "user/requests/Game_Popup_Attendance.h"
#include "user/requests/Window_Character_Info.h"
#include "user/requests/Window_Friend_UI_Bluetooth.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"
#include "user/services/NaverSDKHelper.h"
#include "user/services/SocialNetworkInfo.h"
#include "user/services/SocialNetworkManager.h"

namespace {

using Control = Ref<OrvaneUIControl>;
using M = MenuItemType;
using W = UIControlType;

constexpr int NotLinkedText = 262493, FallenText = 917241;

Control Tell(int textId) { return OrvaneUIManager::YesPopup(cText::GetText(textId)); }

template <M group> Control OpenGroup() {
    const auto request = std::make_shared<CreateData>(W::MENU_POPUP_UI);
    request->Put("MENU_ITEM_TYPE", group);
    return OrvaneUIManager::OpenUIControl(request);
}

bool RefusedHere() {
    const bool limited = GameSettingsManager::Instance()->IsTimeLimitField;
    if (limited) BFMenuUI::OpenDisablePopup();
    return limited;
}
template <M group> Control OpenGroupHere() { return RefusedHere() ? nullptr : OpenGroup<group>(); }

Control OpenMarket() {
    const Control refusal = MenuActions::RefuseMarket();
    return refusal ? refusal : OrvaneUIManager::OpenUIControl(W::GAME_POPUP_EXCHANGE);
}

template <Control open()> Control OpenNightmare() {
    const Control refusal = MenuActions::RefuseBelow(BasisType::NIGHTMARE_LEVEL_LIMIT->GetInt());
    return refusal ? refusal : open();
}

Control Share(ProjectOptionType option, const UIControlType* window) {
    const auto edition = Project::curProjectInfo();
    return edition && edition->IsCheckOption(option) ? OrvaneUIManager::OpenUIControl(window)
                                                     : Tell(RefusalTexts::NotAvailable);
}
Control ShareToLine() { return Share(ProjectOptionType::ShareLine, W::GAME_POPUP_SHARE_TO_LINE); }
Control ShareToFacebook() { return Share(ProjectOptionType::ShareFacebook, W::GAME_POPUP_SHARE_TO_FACEBOOK); }

Control ReturnToTown() {
    using enum ReturnMapServiceResult;
    const auto own = OwnCharacter();
    if (!own) return nullptr;
    switch (ReturnMapService(own).RequestReturnMap()) {
    case DeadState: return Tell(FallenText);
    case NoGold: return OrvaneUIManager::OpenCostUIControl(W::GAME_POPUP_BUY_ELLY);
    case MapChanging: return Tell(RefusalTexts::OnTheWay);
    default: return nullptr;
    }
}

Control OpenBattleSetting() {
    const bool withPotion = BasisType::POTION_USE_TYPE->GetInt() != 0;
    return OrvaneUIManager::OpenUIControl(withPotion ? W::GAME_POPUP_AUTOSETTING_WITH_POTION
                                                     : W::GAME_POPUP_AUTOSETTING);
}

Control OpenAttendance() {
    return OrvaneUIManager::OpenUIControl(
        std::make_shared<Game_Popup_Attendance>(AccountDataManager::Instance()->AttendanceRewardID));
}

Control OpenGuildShop() {
    if (GuildManager::Instance()->g_ClientHasGuild()) return OrvaneUIManager::OpenUIControl(W::WINDOW_GUILDSHOP);
    return OrvaneUIManager::YesPopup(cText::GetText(RefusalTexts::NoGuild),
                                     [] { OrvaneUIManager::OpenUIControl(W::WINDOW_GUILD); });
}

Control OpenBeautyShop() { return Window_Beauty_Shop::Open(BeautyShopType::COSTUME); }
Control OpenGachaShop() { return OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType()); }
Control OpenCashShop() { return OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()); }
Control OpenNearbyFriends() { return OrvaneUIManager::OpenUIControl(std::make_shared<Window_Friend_UI_Bluetooth>()); }
Control OpenQuests() { return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(1)); }
Control OpenBag() { return Window_Item_Inventory::Open(true, 0, true); }
Control OpenPets() { return Window_Pet_Inventory::Open(0); }
Control OpenOwnSheet() { return Window_Character_Info::Open(0, true); }
Control OpenCraft() { return OrvaneUIManager::OpenUIControl(std::make_shared<CreateData>(W::DIRECT_CRAFT_POPUP)); }
void ShowMap() {
    const auto map = BattleFieldUI::Instance()->mapUIController;
    // the minimap is already open: show the world map
    if (map && map->IsMapUIOpen()) OrvaneUIManager::OpenUIControl(W::WINDOW_WORLDMAP);
    else if (map) map->SetActiveMapUI(true);
}
void OpenForum() { NaverSDKHelper::OpenNaverView(NaverPageType::Home, {}); }

void GoHome() {
    if (!RefusedHere()) MenuActions::EnterOwnHouse();
}

Control OpenCostumeBook() {
    const auto own = FindOwnData();
    if (!own) return nullptr;
    return Window_NewCostumeBook::Open(AccountDataManager::Instance()->UserID, own->CID, own->Name());
}

void OpenTrophies() {
    constexpr auto games = ePlatformType::GOOGLE_PLAY;
    const bool linked = std::ranges::count(SocialNetworkManager::userSocialNetworks(), games) > 0;
    if (const auto provider = linked ? SocialNetworkManager::GetSocialNetwork(games) : nullptr)
        provider->OpenAchievementUI();
    else Tell(NotLinkedText);
}

} // namespace

const MenuEntry& MenuEntry::Of(MenuItemType type) {
    using enum MenuItemType;
    using enum E_SHORTCUT_ORDER_TYPE;
    using G = eGuideTutorial;
    using T = TutorialTag;
    static const Badges shops{GACHA, PACKAGE, BEAUTY_SHOP, CASH_SHOP};
    static const Badges challenges{DAILYMISSION, QUEST, ACHIEVEMENT, GUIDE_ACHIEVEMENT, BINGO};
    // clang-format off
    static const MenuEntry rows[] = {
        {Container}, // opens to show other entries
        {HotTime,                "Newmenu_hottime",        269542, W::GAME_POPUP_FIELD_HOT_TIME, {HOTTIME}, {HOTTIME}, T::HotTime},
        {BeautyShop,             "Newmenu_beauty",         260924, OpenBeautyShop, {BEAUTY_SHOP}, {BEAUTY_SHOP}},
        {GachaShop,              "Newmenu_gachashop",      260925, OpenGachaShop, {GACHA}, {GACHA}, T::Gacha},
        {CashShop,               "Newmenu_cashshop",       260926, OpenCashShop, {CASH_SHOP}, {CASH_SHOP}},
        {PackageShop,            "Newmenu_package_shop",   262439, W::WINDOW_PACKAGESHOP, {PACKAGE}, {PACKAGE}},
        {AchievingGuide,         "Newmenu_guide_ach",      263677, W::GAME_POPUP_GUIDE_ACHIEVE, {GUIDE_ACHIEVEMENT}, {GUIDE_ACHIEVEMENT}},
        {GroupPurchase,          "Newmenu_group_purchase", 263754, W::GAME_POPUP_GROUP_PURCAHSE_UI, {}, {GROUP_PURCHASE}},
        {Exchange,               "Newmenu_trade",          263350, OpenMarket},
        {Event,                  "Newmenu_event",          260109, W::GAME_POPUP_EVENTBOARD, {EVENT}, {EVENT}},
        {Minimap,                "Newmenu_minimap",        261919, ShowMap},
        {GameSetting,            "Newmenu_setting",        260931, W::GAME_POPUP_SETTING},
        {MyRoom,                 "Newmenu_myroom",         260938, {GoHome, G::Housing}, {HOUSING}, {HOUSING}, T::Housing},
        {Dungeon,                "Newmenu_dungeon",        260932, {OpenGroup<DungeonMenu>, G::Dungeon}, {DUNGEON}, {DUNGEON}},
        {PVP,                    "Newmenu_pvp",            260933, {W::WINDOW_PVP_MAIN, G::PVP}, {BATTLE}},
        {CostumeBook,            "Newmenu_costume_book",   263948, OpenCostumeBook},
        {Achievement,            "Newmenu_acheive",        260914, {W::GAME_POPUP_ACHIEVEMENT, G::Achieve}, {ACHIEVEMENT}, {ACHIEVEMENT}},
        {DailyMission,           "Newmenu_daily_mission",  262137, W::GAME_POPUP_DAILYMISSION, {DAILYMISSION}, {DAILYMISSION}},
        {Ranking,                "Newmenu_ranking",        262423, W::GAME_POPUP_RANKING},
        {Book,                   "Newmenu_book",           260917, {W::GAME_POPUP_BOOK_SELECT, G::PetBook}, {MONSTERBOOK}, {MONSTERBOOK}},
        {GuildShop,              "Newmenu_guildshop",      263428, OpenGuildShop},
        {Guild,                  "Newmenu_guild",          260936, {MenuActions::OpenOwnGuild, G::Guild}, {GUILD}, {GUILD}},
        {Friend,                 "Newmenu_friends",        260937, {W::GAME_POPUP_FRIEND, G::Friend}, {COMMUNITY}},
        {SkillTree,              "Newmenu_skill",          262140, W::WINDOW_SKILLTREE, {SKILLTREE}, {SKILLTREE}, T::SkillTree},
        {SkillEquiptment,        "Newmenu_skill_batcher",  262141, W::GAME_POPUP_SKILLTREE_EQUIP, {SKILL}, {SKILL}, T::SkillBatch},
        {BattleSetting,          "Newmenu_battle_setting", 263650, OpenBattleSetting},
        {Bluetooth,              "Newmenu_bluetooth",      269543, {OpenNearbyFriends, G::Friend}},
        {Line,                   "Newmenu_line",           269544, ShareToLine},
        {Facebook,               "Newmenu_facebook",       269545, ShareToFacebook},
        {Attendance,             "Newmenu_login_bonus",    261007, OpenAttendance},
        {ConnectReward,          "Newmenu_connect_bonus",  260360, W::GAME_POPUP_CONNECT_REWARD, {CONNECTREWARD}, {CONNECTREWARD}},
        {RestReward,             "Newmenu_rest_reward",    260908, W::GAME_POPUP_REST_REWARD, {RESTREWARD}, {RESTREWARD}},
        {Bingo,                  "Newmenu_bingo",          260916, W::GAME_POPUP_BINGO, {BINGO}, {BINGO}},
        {NaverCafe,              "Newmenu_naver",          269546, OpenForum},
        {AccountLinkAchievement, "Newmenu_ios_gamecenter", 269547, OpenTrophies},
        {Quest,                  "Newmenu_quset",          260915, OpenQuests, {QUEST}, {QUEST}},
        {ItemInven,              "Newmenu_item_inven",     260920, OpenBag, {ITEM}, {ITEM}, T::ItemInventory},
        {PetInven,               "Newmenu_pet_inven",      260921, OpenPets, {PET}, {PET}, T::PetInventory},
        {Mail,                   "Newmenu_mail",           260922, W::GAME_POPUP_MAIL, {MAIL}, {MAIL}},
        {CharStat,               "scene_icon_50",          260980, OpenOwnSheet},
        {NightmareQuest,         "morp_seed_s",            269491, OpenNightmare<MenuActions::OpenNightmareQuest>},
        {NightmareExchange,      "Morp_shop",              269485, OpenNightmare<MenuActions::OpenNightmareExchange>},
        {ReturnMap,              "scene_icon_77",          260918, ReturnToTown},
        {DirectCraft,            "menu_craft",             917230, OpenCraft},
        {ShopMenu,               "scene_icon_205",         269709, OpenGroup<ShopMenu>, shops, shops, T::ShopMenu},
        {ChallengeMenu,          "scene_icon_193",         269663, OpenGroupHere<ChallengeMenu>, challenges, challenges},
        {DungeonMenu,            "Newmenu_dungeon",        260932, OpenGroupHere<DungeonMenu>, {DUNGEON}, {DUNGEON}},
        {BookMenu,               "Newmenu_book",           261015, OpenGroup<BookMenu>, {MONSTERBOOK}, {MONSTERBOOK}},
        {MonsterBook,            "Newmenu_book",           261018, {W::GAME_POPUP_MONSTER_BOOK, G::MonsterBook}, {MONSTERBOOK}},
        {PetBook,                "Newmenu_book",           261016, {W::GAME_POPUP_PET_BOOK, G::PetBook}},
        {ItemBook,               "Newmenu_book",           261022, {W::WINDOW_ITEMBOOK, G::ItemBook}},
        {DayDungeon,             "Newmenu_dungeon",        260211, W::WINDOW_DAY_DUNGEON},
        {MultiDuneon,            "Newmenu_dungeon",        260212, W::GAME_POPUP_DUNGEON_SELECT},
        {MonsterTower,           "Newmenu_dungeon",        260213, W::WINDOW_INFINITE_TOWER},
        {ResourceDungeon,        "Newmenu_dungeon",        260214, W::WINDOW_EXP_DUNGEON},
    };
    // clang-format on
    const auto found = std::ranges::find(rows, type, &MenuEntry::type);
    if (found != std::end(rows)) return *found;
    Debugs::LogError("the menu's entry ", static_cast<int>(type), " has no row");
    return rows[0];
}

Control OpenMenuItem(MenuItemType type) { return BFMenuUI::OpenUI(type); }

Control BFMenuUI::OpenUI(MenuItemType type) {
    const MenuAction& action = MenuEntry::Of(type).action;
    const bool closed = action.gate && !TutorialManager::Instance()->GetOpenContents(*action.gate, true);
    return closed || !action.run ? nullptr : action.run();
}

bool MenuEntry::IsOpen(MenuItemType type) {
    const auto& gate = Of(type).action.gate;
    switch (type) {
    case MenuItemType::Exchange: return MenuActions::MayTrade();
    case MenuItemType::GuildShop: return GuildManager::Instance()->g_ClientHasGuild();
    case MenuItemType::NightmareQuest:
    case MenuItemType::NightmareExchange: return LevelOfHero() >= BasisType::NIGHTMARE_LEVEL_LIMIT->GetInt();
    default: return !gate || TutorialManager::Instance()->GetOpenContents(*gate, false);
    }
}

static std::map<E_SHORTCUT_ORDER_TYPE, eGuideTutorial> GatesOfBadges() {
    std::map<E_SHORTCUT_ORDER_TYPE, eGuideTutorial> gates;
    for (int type = 1; !EnumName(MenuItemType{type}).empty(); type++) {
        const MenuEntry& entry = MenuEntry::Of(MenuItemType{type});
        if (entry.action.gate)
            for (const auto badge : entry.badges) gates.try_emplace(badge, *entry.action.gate);
    }
    gates.erase(E_SHORTCUT_ORDER_TYPE::HOUSING); // a player who gets news about a house already has one
    return gates;
}

IMPLEMENT_HOOK(IsStillClosed, [](E_SHORTCUT_ORDER_TYPE badge) {
    static const auto gates = GatesOfBadges();
    const auto gate = gates.find(badge);
    return gate != gates.end() && LevelOfHero() < OpenContents::GetOpenContentsLevel(gate->second);
});

void MenuEntry::Tint(Kit2dSprite& icon, MenuItemType type) {
    const float shade = IsOpen(type) ? 1 : 0.5f;
    icon.SetColor({shade, shade, shade, 1});
}

// Keeps the icon's colour up to date, as the hero may level up while the menu is open.
void MenuEntry::KeepTinted(Kit2dSprite& icon, MenuItemType type) {
    Tint(icon, type);
    Follow(
        &icon, [type] { return IsOpen(type); }, [&icon, type] { Tint(icon, type); });
}

bool MenuEntry::IsInThisEdition(MenuItemType type) {
    const auto edition = Project::curProjectInfo();
    const auto has = [&](ProjectOptionType option) { return edition && edition->IsCheckOption(option); };
    switch (type) {
    // This edition sells nothing for real money.
    case MenuItemType::PackageShop: return !Project::ContainProjectType(ProjectType::Castor_Global);
    // Without these options, the entries would only say that they aren't available.
    case MenuItemType::NaverCafe: return has(ProjectOptionType::NaverCafe);
    case MenuItemType::Line: return has(ProjectOptionType::ShareLine);
    case MenuItemType::Facebook: return has(ProjectOptionType::ShareFacebook);
    case MenuItemType::AccountLinkAchievement: return has(ProjectOptionType::Achievement);
    default: return true;
    }
}

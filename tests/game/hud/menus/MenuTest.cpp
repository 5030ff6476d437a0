#include "engine/Clock.h"
#include "engine/device/Battery.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/dungeon/DungeonEntries.h"
#include "game/hud/TutorialButton.h"
#include "game/menu/BFMenuUIData.h"
#include "game/menu/MenuPopupUI.h"
#include "game/travel/map/MapUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/hud/menus/MenuWorld.h"
#include "user/account/AccountDataManager.h"
#include "user/house/AccountHouseInfo.h"

using M = MenuItemType;
using MenuTest = MenuWorld;
using testing::MatchesRegex;

TEST_F(MenuTest, GroupsOpenTowardsTheMiddleAndStayOnTheScreen) {
    Join({.level = 16, .x = 1000, .y = 784});
    Wait(4.5);
    InducingObject::StartInducing(Badge::BINGO);
    AccountDataManager::Instance()->hotTimeEndTime = Clock::RealTime() + 3726;
    Tap("Menu");
    EXPECT_FALSE(Sees("Forum") || Sees("Trophies")); // this edition has neither a forum nor trophies
    const float first = PlaceOf("Shops").x, apart = PlaceOf("Market").x - first;
    EXPECT_NEAR(PlaceOf("System").x - first + apart, 854, 0.5f) << "the groups fill the width of the screen";

    Tap("Rewards");
    Wait(0.1);
    EXPECT_EQ(Read("HotTime/timerText"), "1:02:05");
    EXPECT_LT(PlaceOf("Bingo").y, PlaceOf("Rewards").y);
    EXPECT_TRUE(IsLit(Top<BFMenuUI>()->Object(), "Bingo"));
    EXPECT_TRUE(Top<BFMenuUI>()->GetTutoContainerButton(M::Bingo)->Object().Find("Badge")->ActiveSelf());
    EXPECT_FALSE(Top<BFMenuUI>()->GetTutoContainerButton(M::SkillTree)->Object().Find("Badge")->ActiveSelf());
    EXPECT_FALSE(Top<BFMenuUI>()->GetTutoContainerButton(M::Mail));
    EXPECT_EQ(Top<BFMenuUI>()->GetTutoButton(TutorialTag::SkillBatch)->Object().name, "SkillEquiptment");
    Picture("menu");
    UseScreen(1800, 720);
    Tap("System");
    Wait(0.5);
    UseScreen(1280, 720);
    Wait(0.5);
    const float resized = PlaceOf("Settings").x;
    for (int i = 0; i < 2; i++) Tap("System"), Wait(0.5);
    EXPECT_NEAR(resized, PlaceOf("Settings").x, 1) << "the group must follow its button";
    Tap("Rewards");
    Wait(0.1);
    AccountDataManager::Instance()->hotTimeEndTime = Clock::RealTime();
    Wait(1.1);
    EXPECT_EQ(Read("HotTime/timerText"), "") << "the free hot time hasn't been used yet";

    Tap("Shops");
    Picture("menu_shops"); // the group is at the left edge
    EXPECT_FALSE(Sees("Bingo"));
    Tap("Battle");
    Tap("Battle"); // a double tap
    EXPECT_GT(PlaceOf("Arena").y, PlaceOf("Battle").y);
    Wait(0.3);
    Tap("Battle");
    Tap("Battle"); // also a double tap
    EXPECT_FALSE(Sees("Arena"));
    Tap("Shops");
    Tap("Guild shop");
    WaitFor("Join a guild first");
    Tap("OK");
    WaitFor("Recommended guilds");
    Back();
    Wait(0.2);
    EXPECT_FALSE(Sees("Guild shop"));
    Tap("closeButton");
    ExpectControlsFree();

    Tap("Turn");
    Wait(1);
    Tap("Menu");
    Wait(0.1);
    EXPECT_GT(PlaceOf("Shops").y, PlaceOf("Ranking").y + 100)
        << "in portrait mode, the buttons are large and in two rows";
    Tap("System");
    Wait(0.1);
    Picture("menu_portrait");
    Back();
    Tap("Turn");
    UseScreen(2340, 1080);
    Wait(1);
    Tap("Menu");
    Tap("People");
    Picture("menu_wide");
}

TEST_F(MenuTest, EveryEntryLeavesTheGameUsable) {
    Join({.level = 50});
    int entry = 1;
    for (; !EnumName(M{entry}).empty(); entry++) {
        if (M{entry} == M::MyRoom) continue; // would leave the field
        BFMenuUI::OpenUI(M{entry});
        Wait(0.05);
        CloseAll();
        EXPECT_EQ(WhyNot("Jump"), "") << EnumName(M{entry});
    }
    EXPECT_FALSE(BFMenuUI::OpenUI(M::Container) || AnyOpen());
    ExpectError("has no row");
    for (const int none : {-1, entry}) EXPECT_FALSE(BFMenuUI::OpenUI(M{none}) || AnyOpen()) << none;
}

TEST_F(MenuTest, RefusalShowsTheReason) {
    Join({.level = 19, .map = 102});
    AccountDataManager::Instance()->AccountHouse->house_map_index = 50001;
    GameSettingsManager::Instance()->IsTimeLimitField = Me().CharacterState().isDying = true;
    const std::pair<M, const char*> cases[] = {{M::Exchange, "level 20"},
                                               {M::NightmareQuest, "level 50"},
                                               {M::NightmareExchange, "level 50"},
                                               {M::Line, "isn't available yet"},
                                               {M::MyRoom, "used here"},
                                               {M::ChallengeMenu, "used here"},
                                               {M::DungeonMenu, "used here"},
                                               {M::ReturnMap, "while you are down"},
                                               {M::AccountLinkAchievement, "Link your"}};
    for (const auto& [entry, why] : cases) {
        BFMenuUI::OpenUI(entry);
        WaitFor(why);
        Tap("OK");
        EXPECT_FALSE(AnyOpen()) << EnumName(entry);
    }

    Tap("Menu");
    Tap("Market");
    EXPECT_FALSE(Sees("level 20")); // a dying hero gets no message
    Me().CharacterState().isDying = false;
    Tap("People");
    WaitFor("used here");
    Tap("OK");
    EXPECT_FALSE(Sees("Friends"));
    Own().SetLevel(20);
    Tap("Market");
    EXPECT_FALSE(Sees("level 20"));
}

TEST_F(MenuTest, LockedEntriesAreGrey) {
    Join({.level = 7});
    const auto isGrey = [](const SceneObject& window, std::string_view entry) {
        for (SceneObject* each : window.Tree(false))
            if (each->name == entry) return each->Find("Icon")->Get<Kit2dSprite>()->Color().r < 0.6f;
        throw std::logic_error("no entry " + std::string(entry));
    };
    Tap("Menu");
    const SceneObject& menu = Top<BFMenuUI>()->Object();
    EXPECT_TRUE(isGrey(menu, "MyRoom") && isGrey(menu, "Exchange"));
    EXPECT_FALSE(isGrey(menu, "Mail") || isGrey(menu, "BookMenu"));
    Tap("Battle");
    EXPECT_TRUE(isGrey(menu, "Dungeon") && isGrey(menu, "PVP"));
    Picture("menu_closed_entries");
    Tap("Dungeon");
    WaitFor("This opens at level 10.");
    Tap("OK");
    Tap("Battle");
    Own().SetLevel(10); // the hero continues to hunt, and may reach a new level while the menu is open
    Wait(0.1);
    EXPECT_TRUE(!isGrey(menu, "Dungeon") && isGrey(menu, "PVP"));
    Own().SetLevel(7);
    Tap("Books");
    Wait(0.2);
    const SceneObject& books = Top<MenuPopupUI>()->Object();
    EXPECT_TRUE(!isGrey(books, "MonsterBook") && isGrey(books, "ItemBook"));
    Picture("menu_closed_books");
}

TEST_F(MenuTest, ReturnToTownClosesTheMenuAndShowsItsCooldown) {
    Join({.map = 102, .gold = 5000});
    Tap("Menu");
    Tap("Town");
    Tap("OK");
    UntilPlaying(101);
    EXPECT_FALSE(AnyOpen());
    Tap("Menu");
    Wait(0.1);
    EXPECT_THAT(Read("ReturnMap/timerText"), MatchesRegex("0:5[0-9]"));
}

TEST_F(MenuTest, MapReplacesTheMenu) {
    Join();
    Tap("Menu");
    Tap("Map");
    Wait(0.1);
    EXPECT_EQ(WhyNot(Hud().ObjectOf(HudWidget::Minimap)->Get<MapUI>()->_touchButton), "");
    Tap("Menu");
    Tap("Map");
    Wait(0.3);
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_WORLDMAP));
}

TEST_F(MenuTest, HeroWhoDiesBehindTheMenuCanStillRevive) {
    Join({.map = 102});
    Tap("Menu");
    Tap("Goals");
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Me().playerHealth->StartPlayDeath();
    Tap("Revive here");
    Tap("OK");
    Wait(1);
    ExpectControlsFree();
}

TEST_F(MenuTest, LockedEntriesShowNoBadge) {
    Join({.level = 1});
    for (int i = 1; i <= static_cast<int>(Badge::CASH_SHOP); i++) InducingObject::StopInducing(Badge{i});
    for (const Badge each : {Badge::COMMUNITY, Badge::DUNGEON, Badge::GUILD}) InducingObject::StartInducing(each);
    EXPECT_FALSE(IsLit(Hud().Object(), "MenuButton"));
    Tap("Menu");
    const auto lit = [](M entry) {
        return Top<BFMenuUI>()->GetTutoContainerButton(entry)->Object().Find("Badge")->ActiveSelf();
    };
    Tap("Battle");
    Picture("menu_level_1");
    for (const auto& [level, people, battle] : {std::tuple{3, false, false}, {4, true, false}, {10, true, true}}) {
        // the hero continues to hunt, and may reach a new level while the menu is open
        Own().SetLevel(static_cast<int16_t>(level));
        EXPECT_EQ(std::pair(lit(M::Friend), lit(M::Dungeon)), std::pair(people, battle)) << level;
        EXPECT_EQ(IsLit(Top<BFMenuUI>()->Object(), "Dungeon"), battle) << level;
    }
    Tap("closeButton");
    EXPECT_TRUE(IsLit(Hud().Object(), "MenuButton"));
}

TEST_F(MenuTest, MenuButtonShowsABadgeForAllEntries) {
    Join({.level = 15});
    for (int i = 1; i <= static_cast<int>(Badge::CASH_SHOP); i++) InducingObject::StopInducing(Badge{i});
    const std::tuple<Badge, bool, bool> cases[] = {
        // Whether the badge appears on the menu button, and on the shop shortcut.
        {Badge::MAIL, true, false},  {Badge::BATTLE, true, false},          {Badge::GACHA, true, true},
        {Badge::CHAT, false, false}, {Badge::GROUP_PURCHASE, false, false}};
    for (const auto& [badge, menu, shop] : cases) {
        InducingObject::StartInducing(badge);
        EXPECT_EQ(std::pair(IsLit(Hud().Object(), "MenuButton"), IsLit(Hud().Object(), "ShopMenu")),
                  std::pair(menu, shop)) << EnumName(badge);
        InducingObject::StopInducing(badge);
    }
    EXPECT_TRUE(TutorialButton::Find(Hud().Object(), TutorialTag::ShopMenu));
}

TEST_F(MenuTest, GroupCardsReplaceTheMenu) {
    Join({.level = 30});
    Wait(4.5);
    InducingObject::StartInducing(Badge::BINGO);
    Tap("Menu");
    Tap("Goals");
    Picture("menu_goals");
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::BFMenuUI)->IsActive());
    EXPECT_TRUE(IsLit(Top<MenuPopupUI>()->Object(), "Bingo"));
    Tap("DailyMission");
    Wait(0.1);
    Back();
    Wait(0.1);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::MENU_POPUP_UI));
    OrvaneUIManager::FindUIControlByUIView(UIControlType::MENU_POPUP_UI)->Close();

    Own().SetMultiDungeonTicket(1);
    *DungeonEntries::MultiDungeonLevelLimit = 30;
    Tap("Battle");
    Tap("Dungeon");
    Picture("menu_dungeons");
    EXPECT_TRUE(IsLit(Top<MenuPopupUI>()->Object(), "MultiDuneon"));
    EXPECT_TRUE(IsLit(Top<MenuPopupUI>()->Object(), "MonsterTower"));

    BFMenuUI::OpenUI(M::ShopMenu); // reuses the open window
    EXPECT_FALSE(Sees("Party dungeon") || Sees("Terms of sale"));
    EXPECT_EQ(Top<MenuPopupUI>()->GetTutoButton(TutorialTag::Gacha)->Object().name, "GachaShop");
    Top<MenuPopupUI>()->ShowList(
        {M::Quest, M::Bingo, M::CashShop, M::CostumeBook, M::ItemBook, M::MonsterBook, M::PetBook});
    EXPECT_FALSE(CanTap("PetBook"));
    Drag("CashShop", {-300, 0});
    Wait(1);
    EXPECT_EQ(WhyNot("PetBook"), "");
    Back();
    Back();
    ExpectControlsFree();
}

TEST_F(MenuTest, ShowsThePhonesBatteryAndClock) {
    Join();
    *deviceBattery = Battery{45, 100};
    Tap("Menu");
    Wait(0.1);
    const auto bar = Top<BFMenuUI>()->Object().Find("Right/PhoneState");
    const auto fill = bar->Find("Battery/batterySprite");
    EXPECT_FLOAT_EQ(fill->LocalScale().x, 0.45f);
    const std::string before = Read("timeText");
    *deviceBattery = Battery{45, -1};
    Frame(61);
    Wait(0.1);
    EXPECT_FLOAT_EQ(fill->LocalScale().x, 0.5f);
    EXPECT_THAT(Read("timeText"), testing::AllOf(MatchesRegex("[0-2][0-9]:[0-5][0-9]"), testing::Ne(before)));
}

/*
 * Drives the character sheet and its related panels in a joined client, mostly by tapping labels
 * and reading texts back. Tests change the client's own data through Own() and the managers, and
 * reach the server's copy only inside OnServer, so a test that needs both sides to agree has to
 * set both. Waits between the steps give windows and texts time to follow. One parameterized suite
 * compares the stats that the client shows with those that the server computes.
 */
#include "engine/Template.h"
#include "features/growth/sheet/CharacterDetailUI.h"
#include "features/growth/sheet/CharacterInfoUI.h"
#include "features/growth/sheet/CharacterInfo_InfoUI.h"
#include "features/growth/sheet/HealthLevels.h"
#include "features/growth/sheet/Item_Info_CharStatsUI.h"
#include "features/growth/sheet/StatDescPopup.h"
#include "features/growth/sheet/WornItems.h"
#include "game/character/player/CharDetailData.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/util/GameObjectUtils.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "sample/server/costume/CostumeBook.h"
#include "sample/server/events/MonsterBook.h"
#include "sample/server/events/Titles.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/housing/House.h"
#include "sample/server/items/Meals.h"
#include "sample/server/marriage/Marriages.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/character/JobProgress.h"
#include "user/house/AccountHouseInfo.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Character_Info.h"
#include "user/saved/SaveDataManager.h"

using testing::Each, testing::HasSubstr, testing::Not, testing::Values, testing::WithParamInterface;

// Base for tests that open the sheet by its tab number: 0 is the status, 2 the titles and 3 the
// health level. The window's control is looked up only after the wait, so what Open returns can be
// used at once.
class SheetTest : public FieldTest {
protected:
    static constexpr int Bow = 1004, Shield = 1201, Cap = 2001, Vest = 2002, Ring = 2101;

    ::Ref<CharacterInfoUI> Open(int tab = 0) {
        Window_Character_Info::Open(tab, false);
        Wait(0.4);
        return As<CharacterInfoUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_CHARACTER_INFO));
    }
    std::string Stat(const std::string& row) { return Read(row + "/Value"); }
    /// Adds an instance of a template that no window uses yet, in the middle of the screen.
    ::Ref<SceneObject> Host(const char* path) {
        // The instance belongs to the test from here on, which destroys it when it is done.
        const auto root = OrvaneUIManager::Instance()->uiRoot;
        const auto made = Instantiate(Resources::Load<SceneObject>(path), root);
        made->SetLayerOfTree(root->layer);
        return made;
    }
};

TEST_F(SheetTest, SheetShowsTheCharacterItsItemsAndStats) {
    Join({.job = 2,
          .level = 10,
          .items = {{Cap, 1, ITEM_POS::HELMET}, {Vest, 1, ITEM_POS::ARMOR}, {Ring, 1, ITEM_POS::RING}}});
    Wait(5); // until the map's name has disappeared
    Tap("jobButton");
    EXPECT_FALSE(Sees("Job EXP")); // the camera moves to the character first
    WaitFor("Job EXP");
    Wait(1);
    Picture("sheet-status");

    const std::string health = Stat("Health"), power = Stat("Power");
    // The server gets the same extra point of experience that the client is told about in the next
    // call, so both hold the same total.
    OnServer([](::User& user) { PlayedBy(user).exp += 1; });
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 11, Own().EXP() + 1, 0);
    Wait(0.2);
    EXPECT_THAT(Read("nameText"), HasSubstr("LV.11"));
    EXPECT_NE(Stat("Health"), health);
    EXPECT_NE(Stat("Power"), power);

    Tap("guideBtn");
    Wait(0.3);
    Picture("sheet-stat-descriptions");
    EXPECT_TRUE(Sees("Battle power: How strong you are"));
    // The description of evasion lies further down the list, so the popup has to scroll before it
    // shows.
    ScrollTo("Evasion: How often", "scrollArea");
    Tap("OK");
    Wait(0.2);

    // The flag is set while the old sheet is still open, and the sheet is then opened anew, so
    // that the new one starts with it and offers the basic attack.
    JobProgress::hasRisen = true;
    Back();
    Wait(0.3);
    Open();
    EXPECT_TRUE(CanTap("Basic attack"));
    Tap("Basic attack");
    Wait(0.2);
    Picture("sheet-basic-attack");
    Tap("Close");
    Wait(0.2);
    EXPECT_TRUE(Sees("Strength"));
}

TEST_F(SheetTest, MenuOpensTheSheetEvenAfterAnEarlyClose) {
    Join({.level = 10});
    Wait(5);
    Tap("Menu");
    Tap("CharStat");
    // Going back after 0.1 s catches the sheet while it is still on its way.
    Wait(0.1);
    Back();
    // A sheet that ignored the early close would have appeared by now.
    Wait(2);
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_CHARACTER_INFO));
    Tap("CharStat");
    WaitFor("Job EXP"); // the sheet opens, as the menu is visible again
    EXPECT_FALSE(Sees("Market"));
    Tap("Weapon/Holder");
    Wait(0.3); // a tap on a worn item opens its tooltip
    Picture("sheet-tooltip");
}

TEST_F(SheetTest, TitlesHaveATab) {
    Join({.level = 10});
    Wait(1);
    // The sheet starts on the titles here, without having shown the status tab before.
    Open(2);
    WaitFor("Wear");
    Picture("sheet-titles");
    Tap("Status");
    Wait(0.2);
    EXPECT_TRUE(Sees("Evasion"));
    Tap("Titles");
    Wait(0.3);
    // Evasion is a row of the status tab, so its absence shows that the tab's content has gone,
    // not just that another button is lit.
    EXPECT_FALSE(Sees("Evasion"));
}

TEST_F(SheetTest, RefusedTabKeepsThePreviousOneOpen) {
    Join({.level = 15});
    const auto sheet = Open();
    const auto tabs = sheet->Object().GetInChildren<Kit2dUIToggleButtonGroup>();
    const struct {
        const char* tab;
        const char* message;
        bool isLimited;
    } refusals[] = {{"Wedding", "You aren't married", false}, {"Account", "You can't do that on this map", true}};
    for (const auto& [tab, message, isLimited] : refusals) {
        // The limit has to be off for the first case, so that the wedding tab is refused for the
        // missing marriage, and on for the second, where the map is the reason.
        GameSettingsManager::Instance()->IsTimeLimitField = isLimited;
        Tap(tab);
        WaitFor(message);
        Tap("OK");
        Wait(0.2);
        // The button group must fall back to index 0 as well, or the lit button and the content
        // would differ.
        EXPECT_EQ(tabs->SelectedIndex(), 0) << tab;
        EXPECT_TRUE(Sees("Strength")) << tab;
    }
    Own().IsAlreadyMarry = true;
    Own().HealthEXP = 350;
    // The path tells the tab from the stat row that is also called Health. The map's limit is
    // still on from the last case, yet this tab opens.
    Tap("Tabs/Health");
    Wait(0.3);
    EXPECT_FALSE(Sees("Evasion"));
    Tap("Status");
    Wait(0.3);
    EXPECT_TRUE(Sees("Strength"));
    Tap("CloseButton");
    Wait(0.2);
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_CHARACTER_INFO));
}

TEST_F(SheetTest, HealthBonusesOfAllReachedLevelsAddUp) {
    Join({.level = 10});
    Own().HealthEXP = 300;
    Open(3);
    Picture("sheet-health");
    EXPECT_EQ(Read("levelText"), "Health level 2");
    // Level 2 starts at 300, and the count begins anew there: 300 - 300 = 0 of the 400 that lead
    // to 700.
    EXPECT_EQ(Read("expCountText"), "0/400");
    EXPECT_TRUE(Sees("Strength +1"));
    Tap("All levels");
    Wait(0.3);
    Picture("health-levels");
    Tap("CloseButton");
    Wait(0.2);

    const auto sum = [](int exp) {
        std::map<int, int> all;
        // Several levels can raise the same type, so values are added up. A type that is new to
        // the map starts at 0.
        for (const HealthData::Buff& buff : HealthLevels::Sum(exp)) all[buff.Type] += buff.Value;
        return all;
    };
    // 700 is exactly the start of the next level, whose bonuses already count.
    EXPECT_EQ(sum(700), (std::map<int, int>{{1, 1}, {3, 1}, {5, 70}, {11, 50}}));
    EXPECT_EQ(sum(99), (std::map<int, int>{}));
    // Halfway through level 2: (500 - 300) / 400 = 0.5.
    EXPECT_EQ(HealthLevels::Share(*HealthLevels::Reached(500), 500), 0.5f);
    EXPECT_EQ(HealthLevels::Share(*HealthLevels::Reached(900), 900), 1);
}

TEST_F(SheetTest, TwoHandedWeaponsFillTheShieldSlotAndSetsAreMarked) {
    Join({.job = 2, .level = 10, .items = {{Cap, 1, ITEM_POS::HELMET}, {Ring, 1, ITEM_POS::RING}, {Bow}, {Vest}}});
    constexpr int helmet = 0, shield = 1, armor = 2, weapon = 3, ring = 7;
    // Equips an item by changing its position in the client's data. It doesn't empty the slot, so
    // an item worn there has to be moved away first.
    const auto wear = [](int id, ITEM_POS place) { Own().CharItemInfo.GetUserItem(id)->m_eItemEquipPos = place; };
    // the cap forms a set with the sword that a knight starts with
    EXPECT_EQ(WornItems(Own().CharItemInfo).SetMarks()[helmet], true);
    // Without the sword the slot is free for the bow, and the cap loses the partner that completed
    // its set.
    Own().CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON)->m_eItemEquipPos = ITEM_POS::INVEN;
    wear(Bow, ITEM_POS::WEAPON);
    const WornItems worn(Own().CharItemInfo);
    // The bow is shown in both slots but worn in one. The shield slot stays empty in `worn`, so
    // the bow isn't taken for a second item.
    EXPECT_EQ(worn.shown[shield], worn.worn[weapon]);
    EXPECT_FALSE(worn.worn[shield]);
    EXPECT_THAT(worn.SetMarks(), Each(false)); // the cap alone isn't a set
    wear(Vest, ITEM_POS::ARMOR);
    // The items are collected again, since `worn` was made before the vest was put on. Cap and
    // vest now form a set, and the ring stays outside it.
    const auto marks = WornItems(Own().CharItemInfo).SetMarks();
    EXPECT_EQ(std::tuple(marks[helmet], marks[armor], marks[ring]), std::tuple(true, true, false));
}

// Runs one comparison for heroes of different jobs and levels. GiveOfAll is the hook that fills
// the server's side while the hero is made, and the test then repeats on the client what it wasn't
// sent.
class SheetFiguresTest : public SheetTest, public WithParamInterface<Hero> {
protected:
    /// Gives the character a stat bonus from every possible source.
    static void GiveOfAll(::User& user, OwnedCharacter& made) {
        Belongings& own = Belongings::Of(user);
        for (int circle = 1; circle <= 4; circle++) AccountBoard::Of(user).Learn(circle);
        made.Of<Meals>() = {.health = 700, .hungryAt = 1};
        // One of these options adds a fixed number, the other a percentage.
        for (OwnedItem& item : made.items) item.options = {{{1501, 3}, {1509, 0}}};
        // front() needs at least one item, so this relies on the character having its items
        // already, also for heroes that list none.
        made.items.front().puzzleGroup = 1501;
        made.items.front().sockets = {{{2, 9}, {1, 2}, {1, 1}}};
        for (const int kind : {9001, 9013}) {
            OwnedPet& pet = own.GivePet(user.world, kind);
            pet.cid = made.cid;
            pet.exp = 600;
            // Each pet takes a place of its own, 9001 the first and 9013 the second, so both
            // belong to the character at once.
            pet.position = kind == 9001 ? 1 : 2;
        }
        own.pets.front().weapon = 5101;
        own.pets.front().weaponAttack = 7;
        own.pets.front().weaponOption = 1505;
        user.account->Of<CostumeBook>().score = 60;
        made.Of<MonsterBook>().counts[1] = 2;
        made.Of<Titles>().worn = 1;
        House& house = House::Of(user);
        house.Buy(50001);
        for (int i = 0; i < 5; i++) house.Give(user.world, 15001).isPlaced = true;
        auto& guilds = Guilds::In(user.world);
        guilds.Found(user.world, made.cid, "Larks", GuildEmblem(), "Hi").skills = {{GuildSkillType::ATK_PER, 15},
                                                                                   {GuildSkillType::DEF_PER, 25}};
        // The partner is a second character of the same user, so no other player has to join for
        // the marriage.
        const int partner = own.AddCharacter(user.world, "Isa", 2, 2).cid;
        Couple& couple = Marriages::In(user.world).Engage(user.world, made.cid, partner, 43001);
        // The couple is marked as married directly, which skips the steps between engagement and
        // wedding.
        couple.isMarried = true;
        couple.date = user.world.Now();
        couple.ringExp = 1'000'000;
    }
};

TEST_P(SheetFiguresTest, ServerUsesTheStatsShownInTheSheet) {
    Hero hero = GetParam();
    hero.more = GiveOfAll;
    Join(hero);
    Wait(2); // the client requests the guild, its skills and the marriage
    // the account's data was sent before the character was added
    AccountDataManager::Instance()->accountBoardDataArr[0] = 0b1111;
    // These values repeat what GiveOfAll did on the server: the house with its five placed pieces
    // and, below, two counts of monster 1.
    AccountDataManager::Instance()->AccountHouse->SetHouse_deco_point(200);
    *SaveDataManager::Instance()->monsterBookDic = {{1, 2}};
    // The lines above only store data, so the stats have to be calculated again before they are
    // read.
    CharacterManager::Instance()->CalculateStat();
    const CharacterStats& shown = CharacterManager::Instance()->MyStats()->RealStat();
    OnServer([&](::User& user) {
        // Figures works from the server's character alone. Equal numbers therefore mean that both
        // sides count every source in the same way; a bonus missing on one side shows up here.
        const Figures known(PlayedBy(user));
        EXPECT_EQ(known.hp, shown.hp);
        EXPECT_EQ(known.attack, shown.attack);
        EXPECT_EQ(known.defence, shown.physicalDefense);
        EXPECT_EQ(known.magicDefence, shown.magicalDefense);
        EXPECT_EQ(known.criticalChance, shown.criticalChance);
        EXPECT_EQ(known.criticalDamage, shown.criticalDamagePoint);
        EXPECT_EQ(known.battlePower, shown.m_BattlePower.m_nFinalBattlePower());
    });
}
// The empty first argument leaves the suite without a prefix. Only the first hero lists items to
// wear; the others cover further jobs and higher levels.
INSTANTIATE_TEST_SUITE_P(
    , SheetFiguresTest,
    Values(Hero{.job = 2,
                .level = 10,
                .items = {{2001, 1, ITEM_POS::HELMET}, {2002, 1, ITEM_POS::ARMOR}, {2101, 1, ITEM_POS::RING}}},
           Hero{.job = 3, .level = 25}, Hero{.job = 4, .level = 40}));

TEST_F(SheetTest, NameChangeShowsItsWaitingTime) {
    Join({.level = 10});
    Open();
    // 26 h, 5 min and 30 s: a full day and 2 h are shown, and the smaller units are dropped.
    Own().SetLeftNameChangeTime(26 * 3'600'000LL + 5 * 60'000 + 30'000);
    Own().SetName("Bram");
    Wait(0.1);
    EXPECT_THAT(Read("nameText"), HasSubstr("Bram"));
    Tap("nameChangeBtn");
    WaitFor("in 1 d 2 h");
    Own().SetLeftNameChangeTime(59'000);
    Own().SetName("Cato");
    // Six seconds bring the count from 59 down to about 53. The text below ends in "5", so it fits
    // any value in the fifties and a slow run doesn't matter.
    Wait(6);
    Tap("nameChangeBtn");
    WaitFor("another name in 5");
    // This is longer than the rest of the waiting time, so the next tap leads to the input of a
    // name.
    Wait(60);
    Tap("nameChangeBtn");
    WaitFor("The new name");
}

TEST_F(SheetTest, BarsFollowExperience) {
    Join({.level = 10});
    Open();
    const auto characters = CharacterManager::Instance();
    const int begin = characters->GetMyCurrentLevelEXP(), end = characters->GetMyNextLevelEXP();
    // The second case lies 10 points beyond the level's end, where the bar must stop at 100% and
    // not go past it.
    const std::pair<int, const char*> cases[] = {{begin + (end - begin) / 2, "50.00%"}, {end + 10, "100.00%"}};
    for (const auto& [exp, shown] : cases) {
        Own().SetEXP(exp);
        Wait(0.1);
        EXPECT_EQ(Read("expValue"), shown);
    }
    // This is close to the largest 32-bit int, 2,147,483,647, so a larger number could overflow.
    Own().SetJobExp(2'000'000'000);
    characters->OnJobLevelUp();
    Wait(0.1);
    EXPECT_EQ(Read("jobExpValue"), "100%");
    // The space after the 1 matters: without it "JOB LV.10" would match as well.
    EXPECT_THAT(Read("nameText"), Not(HasSubstr("JOB LV.1 ")));
}

TEST_F(SheetTest, OnlyAnUnnamedMainCharacterIsAskedToChooseAName) {
    Join({.level = 10});
    const std::string code = Own().UserCode();
    const struct {
        int mainCid;
        std::string name;
        bool isInvited;
    } cases[] = {{Own().CID, code, true}, {Own().CID, code + "x", true}, {Own().CID, "Arin", false}, {1, code, false}};
    const auto sheet = Open();
    for (const auto& [mainCid, name, isInvited] : cases) {
        AccountDataManager::Instance()->MainCharCID = mainCid;
        // The interim name makes the next call a real change, whatever the character was called
        // before. The main character is set earlier, so that it already holds when the name
        // changes.
        Own().SetName("...");
        Own().SetName(name);
        // Two of the cases expect the alert to be hidden, so the search has to find inactive
        // objects too.
        EXPECT_EQ(GameObjectUtils::FindDeep(sheet, "nameChangeAlert", true)->ActiveSelf(), isInvited)
            << mainCid << name;
    }
}

class JapaneseSheetTest : public FieldTest {
protected:
    // The edition goes to the constructor, so it is set before a test joins.
    JapaneseSheetTest() : FieldTest({.edition = ProjectType::Halden_Japan}) {}
};

TEST_F(JapaneseSheetTest, UserCodeIsShownBelowTheName) {
    Join({.level = 10});
    // This fixture doesn't derive from SheetTest, so it opens the window itself.
    Window_Character_Info::Open(0, false);
    Wait(0.4);
    EXPECT_THAT(Read("nameText"), HasSubstr("CID : (" + Own().UserCode() + ")"));
    Picture("sheet-user-code");
}

TEST_F(SheetTest, PanelsOfOtherWindowsShowACharacter) {
    Join(Veteran());
    const auto stats = Host("Public/UI/WINDOW/growth/Item_Info_CharStatsUI");
    stats->Get<Item_Info_CharStatsUI>()->Init(nullptr, false);
    Wait(0.3);
    EXPECT_THAT(Read("joblevel"), HasSubstr("JOB LV."));
    EXPECT_THAT(Read("Left/hpBar"), HasSubstr("/"));
    Picture("character-stats");
    stats->Get<Item_Info_CharStatsUI>()->OnClickCloseButton();

    const auto panel = Host("Public/UI/WINDOW/growth/CharacterDetailUI");
    CharDetailData profile;
    profile.ucd = CharacterManager::Instance()->CurrentUserCharacterData();
    profile.ucd->GuildName = "Larks";
    panel->Get<CharacterDetailUI>()->Init(profile);
    Wait(0.5);
    EXPECT_TRUE(Sees("<Larks>"));
    Picture("character-detail");
    profile.ucd->GuildName = "";
    // Only the guild is refreshed, without a second Init, so an old name would remain if SetGuild
    // didn't clear it.
    panel->Get<CharacterDetailUI>()->SetGuild(*profile.ucd);
    Wait(0.1);
    // Even a lone bracket would fail here: a character without a guild must not show "<>".
    EXPECT_FALSE(Sees("<"));
    Destroy(panel);
    Destroy(stats);
}

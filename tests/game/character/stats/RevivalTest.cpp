/*
 * Kills the hero and checks the ways back to life, with their prices, refusals, timeouts and the
 * tip that follows. Die joins, gives both sides the same diamonds, sets the server's HP to 0 and
 * waits for the revival window. Choose then taps an option and confirms it, and ExpectRevivedWith
 * compares life, window, HP and diamonds. Many tests make client and server disagree on purpose,
 * since the client checks some things before it asks and the server decides the rest.
 */
#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "game/character/player/health/GamePopup_ReBirth.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"

namespace {

// Text ids that serve both to find a text on the screen and to tap the option that shows it.
constexpr int Fallen = 262366, OnTheSpot = 262367, Item = 262368, Town = 262369;

class RevivalTest : public FieldTest {
protected:
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
    static bool IsDead() { return Me().characterState->isDying; }
    static bool IsOffered() { return OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_REBIRTH); }

    void Die(int16_t level, std::vector<Hero::Item> items = {}) {
        Join({.job = 2, .level = level, .map = 102, .items = std::move(items)});
        SetDia(4, 20);
        // The server's HP must be 0 before a way is chosen, as it refuses to revive a living hero.
        // Tests below set 1 to provoke that refusal.
        OnServer([](::User& user) { PlayedBy(user).hp = 0; });
        Me().playerHealth->StartPlayDeath();
        WaitFor(Fallen);
    }
    // Changes the client's and the server's diamonds together. Tests that need them to differ call
    // the Account() setters afterwards.
    void SetDia(int free, int paid) {
        Account().SetFreeDia(free);
        Account().SetPaidDia(paid);
        OnServer([=](::User& user) {
            Belongings::Of(user).freeDia = free;
            Belongings::Of(user).paidDia = paid;
        });
    }
    void Choose(int way) {
        Tap(way);
        Tap("OK");
        Wait(0.3);
    }
    /// After a timeout, a reconnect revives the hero.
    void ExpectHelpAgainstSilence(int wakesIn) {
        ExpectError("[ResponseDelay]");
        // While the reply is outstanding, the screen is masked against input.
        EXPECT_TRUE(Masked());
        // Outlasts the wait for the reply. Message 260535 then appears, and its OK starts the
        // reconnect.
        Wait(31);
        WaitFor(260535);
        Tap("OK");
        UntilPlaying(wakesIn);
        EXPECT_FALSE(IsDead() || IsOffered() || Masked());
    }
    void ExpectRevivedWith(int free, int paid) {
        EXPECT_EQ(std::tuple(IsDead(), IsOffered(), Me().playerHealth->HpPercent()), std::tuple(false, false, 1.f));
        EXPECT_EQ(std::pair(Account().FreeDia(), Account().PaidDia()), std::pair(free, paid));
    }
};

TEST_F(RevivalTest, NewPlayerRevivesForFreeAndCantCloseTheWindow) {
    Die(10);
    EXPECT_NE(WhyNot(OnTheSpot), "") << "ignores taps at first, as they may have been meant for something else";
    // Going back must not close the window, or the hero would be left dead without a choice.
    Back();
    EXPECT_TRUE(Sees("Free"));
    Choose(OnTheSpot);
    // Reviving on the spot costs nothing at level 10, so all 24 diamonds remain.
    ExpectRevivedWith(4, 20);
}

TEST_F(RevivalTest, TipWaitsUntilTheFightIsOver) {
    Die(10);
    Wait(8); // the player takes some time to choose
    Choose(OnTheSpot);
    Wait(8);
    EXPECT_FALSE(Sees("Grow stronger")) << "the monster that killed him is still there";
    // Sets the fight's remaining time to zero, which starts the delay of the tip: it is absent
    // after 8 s and there after 12 s.
    Me().playerHealth->StartBattleTimer(0);
    Wait(8);
    EXPECT_FALSE(Sees("Grow stronger"));
    Wait(4);
    EXPECT_TRUE(Sees("Grow stronger"));
}

TEST_F(RevivalTest, AfterASecondDeathTheTipWaitsForTheNextFight) {
    Die(10);
    Choose(OnTheSpot);
    Me().playerHealth->StartBattleTimer(0);
    Wait(1);
    // The second death comes 1 s into the tip's delay. If that delay simply ran on, the tip would
    // show up right after the next revival.
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Me().playerHealth->StartPlayDeath();
    WaitFor(Fallen);
    Wait(12); // the delay of the first tip is long over
    Choose(OnTheSpot);
    Wait(8);
    EXPECT_FALSE(Sees("Grow stronger"));
}

TEST_F(RevivalTest, TipIsShownAfterRevivingInTown) {
    Die(10);
    Choose(Town);
    UntilPlaying(101);
    // Nothing ends the battle timer by hand here, and the tip still comes within 8 s in town.
    Wait(8);
    EXPECT_TRUE(Sees("Grow stronger"));
}

TEST_F(RevivalTest, TipIsSkippedAfterChangingMaps) {
    Die(10);
    Choose(Town);
    UntilPlaying(101);
    Tap("Menu"); // the tip waits until the menu is closed
    Wait(8);
    // Leaves town while the tip is still held back. It must be dropped and not follow the hero to
    // the next map.
    TakePortal(1);
    UntilPlaying(102);
    Wait(8);
    EXPECT_FALSE(Sees("Grow stronger"));
}

TEST_F(RevivalTest, HeroKilledByTheKingRevivesInvulnerable) {
    Join({.map = 103, .x = 3200 + 2960, .more = [](::User&, OwnedCharacter& c) { c.hp = 1; }});
    // The king has to land the blow himself, so the window is polled once a second for up to 30 s.
    for (int second = 0; second < 30 && !IsOffered(); second++) Wait(1);
    Wait(1); // the window ignores taps at first
    Choose(OnTheSpot);
    // Long enough to be hit again, so full HP afterwards show the protection.
    Wait(3);
    EXPECT_EQ(std::pair(IsDead(), Me().playerHealth->HpPercent()), std::pair(false, 1.f));
}

TEST_F(RevivalTest, RefusedPaidRevivalReturnsDiamondsAndCanBeRetried) {
    Die(11, {{3101, 2}});
    WaitUntilGone("Willow Meadow");
    Wait(1); // the window ignores taps at first
    Picture("revival_field");
    // The client now counts 4 + 5 = 9 diamonds, one less than the price of 10, and shows message
    // 260400.
    Account().SetPaidDia(5);
    Tap(OnTheSpot);
    WaitFor(260400);
    Tap("OK");

    // Now the server has nothing while the client believes in 24. The request is sent and refused,
    // and the client must show 4 and 20 again.
    SetDia(0, 0);
    Account().SetFreeDia(4);
    Account().SetPaidDia(20);
    Choose(OnTheSpot);
    while (!Popups().empty()) Tap("OK");
    EXPECT_EQ(std::tuple(IsDead(), IsOffered(), Account().FreeDia(), Account().PaidDia()),
              std::tuple(true, true, 4, 20));

    SetDia(4, 20);
    Choose(OnTheSpot);
    // Free diamonds go first: 4 of them and 6 of the paid ones make up the 10, which leaves 0 and
    // 14.
    ExpectRevivedWith(0, 14);
}

TEST_F(RevivalTest, RevivalItemIsUsedOnlyIfTheServerAccepts) {
    Die(11, {{3101, 99}, {3101, 3}});
    // Both stacks count together: 99 + 3.
    EXPECT_EQ(Read("Held"), "102");
    OnServer([](::User& user) { PlayedBy(user).hp = 1; });
    Choose(Item);
    WaitFor(260368);
    WaitUntilGone(260368);
    EXPECT_TRUE(IsDead());

    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Choose(Item);
    ExpectRevivedWith(4, 20);
    // One of 102 is gone, so the refused attempt used up nothing.
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(3101), 101);
}

TEST_F(RevivalTest, HeroCanReviveInTown) {
    Die(11);
    // He carries no such item, so a message appears and the window must stay usable for the way to
    // town.
    Tap(Item);
    WaitFor(260458);
    Tap("OK");
    Choose(Town);
    UntilPlaying(101);
    ExpectRevivedWith(4, 20);
}

TEST_F(RevivalTest, IfRevivalInTownFailsOtherOptionsRemain) {
    Die(11);
    const auto& asked = Watch(Protocol::REQUEST_REVIVAL_PLAYER);
    OnServer([](::User& user) { PlayedBy(user).hp = 1; });
    Choose(Town);
    while (!Popups().empty()) Tap("OK");
    EXPECT_EQ(std::tuple(IsDead(), IsOffered(), asked.size()), std::tuple(true, true, 1u));

    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    // The map data are shared, so the old index is kept and put back below. Otherwise the last
    // attempt would fail too.
    int& town = const_cast<MAPDATA*>(GameSettingsManager::Instance()->CurCurMapData())->ReturnMapIndex;
    const int known = std::exchange(town, 9999);
    // 9999 is read as two pairs of digits, 99 and 99. As no such map exists, no second request is
    // sent and the window stays open.
    ExpectError("Cannot find mapData. StageID: 99, GroupID: 99");
    Choose(Town);
    EXPECT_EQ(std::pair(IsOffered(), asked.size()), std::pair(true, size_t{1}));
    town = known;
    Choose(Town);
    UntilPlaying(101);
    ExpectRevivedWith(4, 20);
}

TEST_F(RevivalTest, TimeoutOnTheSpotStillRevivesTheHero) {
    Die(10);
    Unanswered({Protocol::REQUEST_REVIVAL_PLAYER});
    Choose(OnTheSpot);
    // He chose to stay, yet wakes in map 101, because the reconnect and not the lost request
    // revives him.
    ExpectHelpAgainstSilence(101);
}

TEST_F(RevivalTest, TimeoutOnTheWayToTownStillRevivesTheHero) {
    Die(10);
    Unanswered({Protocol::REQUEST_REVIVAL_PLAYER});
    Choose(Town);
    ExpectHelpAgainstSilence(101);
}

TEST_F(RevivalTest, TownThatNeverLoadsStillRevivesTheHero) {
    Die(10);
    server.Do([](World& world) {
        // This answer revives the hero and reports his HP but doesn't move him. The client waits
        // for a town that doesn't load, and the reconnect finds him in map 102.
        world.answers[Protocol::REQUEST_REVIVAL_PLAYER] = [](::User& user, auto&, auto&) {
            OwnedCharacter& own = PlayedBy(user);
            own.hp = own.MaxHp();
            user.Send(Protocol::REQUEST_REVIVAL_PLAYER, Keys({{"1", own.cid}, {"2", own.hp}}));
        };
    });
    Choose(Town);
    ExpectHelpAgainstSilence(102);
}

TEST_F(RevivalTest, AfterTheTimeLimitTheHeroRevivesInTownAndPopupsClose) {
    Die(11);
    // Leaves the question unconfirmed, as it must close by itself when the time is up.
    Tap(OnTheSpot);
    Wait(20);
    Picture("revival_question");
    EXPECT_TRUE(Sees("You will wake up in town in 38 s."));
    // About 1 s of the 38 remains after this, so he is still dead. The next 4 s pass the limit.
    Wait(37);
    EXPECT_TRUE(IsDead());
    Wait(4);
    UntilPlaying(101);
    ExpectRevivedWith(4, 20);
    EXPECT_TRUE(Popups().empty());
}

TEST_F(RevivalTest, DungeonAndArenaHaveTheirOwnPanels) {
    Join();
    SetDia(100, 0);
    // Opens the window directly for a given scene, so that no death, dungeon or arena match is
    // needed.
    const auto open = [](const GameScene* scene) {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_REBIRTH, std::make_shared<GamePopup_ReBirth>(scene));
    };
    open(GameScene::MultiDungeon);
    WaitUntilGone("Brookfield");
    Picture("revival_dungeon");
    Choose(262370);
    EXPECT_EQ(std::pair(IsOffered(), Account().Dia()), std::pair(false, 100)) << "refused, as he isn't in a dungeon";
    open(GameScene::MultiDungeon);
    Wait(60.1);
    EXPECT_FALSE(IsOffered());

    // The season's data are static and outlive this test, which is why they are set before the
    // panel opens and cleared at the end.
    GameScene_MultiBrawl::PVPSeasonInfo().revivalTime = 10'000;
    open(GameScene::PVP);
    Picture("revival_arena");
    Tap(OnTheSpot);
    // With 9 diamonds the arena panel leaves out the option that it offered with 100.
    SetDia(9, 0);
    open(GameScene::PVP);
    EXPECT_FALSE(Sees(OnTheSpot));
    GameScene_MultiBrawl::ClearSeasonData();
}

} // namespace

#include "engine/Scene.h"
#include "features/dungeon/local/tower/InfiniteTowerRanking.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/dungeon/TowerSeason.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/pets/PetKinds.h"
#include "tests/features/dungeon/solo/SoloTest.h"

using enum eLocalGameType;

class TowerTest : public SoloTest {
protected:
    void WaitForEnd() {
        ASSERT_TRUE(Within(60, [] { return SoloTest::Scene().isDungeonFinished; }));
        ASSERT_TRUE(Within(20, [] {
            return OrvaneUIManager::FindUIControlByUIView(UIControlType::INFINITE_TOWER_RESULT_UI).Get() != nullptr;
        }));
        Wait(1);
    }
    void Climb(const char* button) {
        Tap(button);
        ASSERT_TRUE(IsInside());
    }
    static void ExpectNoWarningAbout(int floorSeq) {
        const InfiniteTowerData& floor = Stage(floorSeq);
        const CharacterStats& own = OwnStats();
        EXPECT_GE(own.attack, floor.recomm_atk);
        EXPECT_GE(own.hp, floor.recomm_hp);
        EXPECT_GE(own.accuracy, floor.recomm_acc);
        EXPECT_GE(own.physicalDefense, floor.recomm_def);
        EXPECT_GE(own.magicalDefense, floor.recomm_skill_def);
    }
};

TEST_F(TowerTest, WarnsAboutFewPotionsThenAboutLowBattlePower) {
    Join({.level = 5});
    const int allowed = Stage(10001).limit_potion;
    // Two potions too few, as one is refilled immediately.
    for (const auto& [potions, warning] : {std::pair(allowed - 2, "You carry few potions"),
                                           std::pair(allowed, "This floor asks for more battle power")}) {
        Own().hp_potion = potions;
        Open(UIControlType::WINDOW_INFINITE_TOWER);
        Tap("Enter");
        WaitFor(warning);
        Tap("Cancel");
        Tap("CloseButton");
    }
}

struct TowerForEachJob : TowerTest, testing::WithParamInterface<uint8_t> {};
INSTANTIATE_TEST_SUITE_P(, TowerForEachJob, testing::Values(1, 2, 3, 4));

TEST_P(TowerForEachJob, FirstFloorDoesntWarnNewcomers) {
    Join({.job = GetParam(), .level = 10, .items = {{1060 + GetParam(), 1, ITEM_POS::WEAPON}}});
    ExpectNoWarningAbout(10001);
}

/// The player has pets at their highest level, and a comet weapon, enchanted seven times and ground half as often as
/// possible.
class TowersTopTest : public TowerTest, public testing::WithParamInterface<std::pair<uint8_t, int>> {};

TEST_P(TowersTopTest, TopFloorAsksOnlyForReachableStats) {
    using enum ITEM_POS;
    const auto [job, weapon] = GetParam();
    Join({.job = job,
          .level = 80,
          .items = {{weapon, 1, WEAPON}, {2011, 1, HELMET}, {2012, 1, ARMOR}, {2013, 1, GLOVES}, {2014, 1, SHOES},
                    {2111, 1, RING}, {2112, 1, NECKLACE}, {2113, 1, EARRING}},
          .more = [](::User& user, OwnedCharacter& made) {
              for (OwnedItem& item : made.items) {
                  item.enchantExp = static_cast<int16_t>(7 * KindOf(item).upgrade_exp);
                  if (item.position == WEAPON) item.grinding = KindOf(item).grinding_max_count / 2;
              }
              uint8_t place = 0;
              for (const int kind : {9001, 9003, 9031}) {
                  OwnedPet& pet = Belongings::Of(user).GivePet(user.world, kind);
                  pet.cid = made.cid;
                  pet.position = ++place;
                  while (LevelOf(pet) < Kind(pet).max_lv) pet.exp += 20;
              }
          }});
    ExpectNoWarningAbout(10012);
}
INSTANTIATE_TEST_SUITE_P(, TowersTopTest,
                         testing::Values(std::pair(1, 1621), std::pair(2, 1622), std::pair(3, 1623), std::pair(4, 1624)));

TEST_F(TowerTest, FloorsAreClimbedOneByOne) {
    Join(Veteran());
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    Picture("tower");
    Climb("Enter");
    Wait(4);
    Picture("tower-floor");
    EXPECT_TRUE(Within(60, [] { return Scene().isDungeonFinished; }));
    WaitFor("Floor 1 cleared!");
    Wait(1);
    Picture("tower-first-clear");
    Tap("Next floor");
    ASSERT_TRUE(Within(20, [] { return !Scene().isDungeonFinished && !MapLoads(); }));
    EXPECT_EQ(Scene().sceneData.floorSeq(), 10002);
    Wait(2); // some monsters are still alive
    Me().playerHealth->StartPlayDeath();
    WaitFor("Floor 2 not cleared");
    Wait(1);
    Picture("tower-failed");
    Tap("Leave");
    UntilPlaying(101);

    Open(UIControlType::WINDOW_INFINITE_TOWER);
    EXPECT_EQ(OwnLocalGames->tower.floor, 1);
    Picture("tower-second-floor");
    Tap(Target("FloorDescButton").Nth(1));
    Wait(1);
    Picture("tower-stats");
    Tap("CloseButton");
    Tap("Rewards");
    Wait(1);
    Picture("tower-rewards");
}

TEST_F(TowerTest, TowerIsClosedBetweenSeasons) {
    Join(Veteran());
    server.Do([](World& world) { TowerSeason::Of(world).endsAt = world.Now() - 60'000; });
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    WaitFor("The next season begins in 23:5");
    Picture("tower-closed");
    server.Do([](World& world) { TowerSeason::Of(world).isLast = true; });
    Tap("CloseButton");
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    WaitFor("No new season has been announced");
}

TEST_F(TowerTest, ListsScrollToHigherFloorsAndLastRanks) {
    Join(Veteran());
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    Drag("floorScrollArea", {0, -260});
    Wait(2);
    Picture("tower-higher");
    EXPECT_FALSE(Sees("Enter")); // floors can't be skipped
    EXPECT_FALSE(Sees("Floor 1"));
    EXPECT_TRUE(Sees("Floor "));

    for (int page = 1; page < 4; page++) {
        ::Scene::FindAll<InfiniteTowerRanking>().at(0)->Object().GetInChildren<Kit2dUIScrollableArea>()->SetValue(1);
        Wait(0.2);
        Drag("rankScrollArea", {0, 40});
        Wait(0.5);
    }
    EXPECT_TRUE(Sees("Juno")); // the last of 25 ranks
    Picture("tower-last-ranks");
}

TEST_F(TowerTest, ReplayingAFloorCostsAnEntry) {
    Join(Veteran());
    Wait(8);
    Enter(10001, INFINITE_TOWER);
    WaitForEnd();
    EXPECT_EQ(OwnLocalGames->tower.floor, 1);
    Tap("Leave");
    UntilPlaying(101);
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    const int entries = OwnLocalGames->tower.curPoint;
    Tap(Target("1").Nth(1)); // the floor's number plate
    Wait(0.5);
    Picture("tower-again");
    Climb("Enter again");
    WaitForEnd();
    Picture("tower-again-result");
    EXPECT_EQ(OwnLocalGames->tower.floor, 1);
    EXPECT_EQ(OwnLocalGames->tower.curPoint, entries - 1);
}

TEST_F(TowerTest, SeasonRewardArrivesByMail) {
    Join(Veteran());
    Wait(8);
    Enter(10001, INFINITE_TOWER);
    WaitForEnd();
    Tap("Leave");
    UntilPlaying(101);
    const auto letters = [this] {
        int count = 0;
        OnServer([&](::User& user) {
            for (const auto& letter : user.account->Of<Mailbox>().letters) count += letter.gift.contents_id == 925190;
        });
        return count;
    };
    EXPECT_EQ(letters(), 0);
    server.Do([](World& world) { TowerSeason::Of(world).endsAt = world.Now() - TowerSeason::rest; });
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    EXPECT_EQ(OwnLocalGames->tower.floor, 0);
    EXPECT_EQ(letters(), 1);
    Tap("CloseButton");
    Wait(0.5);
    Tap("Mail");
    WaitFor("The season of the tower has ended.");
    Picture("tower-letter");
}

TEST_F(TowerTest, SeasonCanEndDuringARun) {
    Join(Veteran());
    Wait(8);
    ChangeAnswer(Protocol::REQUEST_MONSTER_TOWER_START,
                 [](::User& user, auto&, auto&) { TowerSeason::Of(user.world).endsAt = user.world.Now(); });
    Enter(10001, INFINITE_TOWER);
    WaitForEnd();
    Tap("OK"); // closes the server's message
    WaitFor("The season has ended");
    Picture("tower-season-over");
    EXPECT_EQ(OwnLocalGames->tower.floor, 0);
}

TEST_F(TowerTest, StageFailsWhenTimeRunsOut) {
    Join(Veteran());
    Wait(8);
    Enter(10001, INFINITE_TOWER);
    Wait(5);
    Me().playerAI->StopAuto();
    for (int tenths = 0; tenths < 1300; tenths++) Frame(0.1); // longer than the time limit
    Wait(0.2);
    EXPECT_TRUE(Scene().isDungeonFinished);
    EXPECT_FALSE(Scene().isCleared);
}

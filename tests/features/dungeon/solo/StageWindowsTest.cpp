#include "sample/server/dungeon/ResourceDungeons.h"
#include "tests/features/dungeon/solo/SoloTest.h"
#include "user/account/AccountDataManager.h"
#include "user/slots/lists/GiftSlots.h"

TEST_F(SoloTest, OnlyTodaysTrialCanBeEntered) {
    Join(Veteran());
    Tap("Menu");
    Tap("Battle");
    Tap("Dungeon");
    Tap(Target("Enter").Beside("Daily dungeon"));
    Wait(1);
    Picture("trials-today");
    Clock::Hold(Clock::UtcMilliseconds() - 86'400'000, 0); // the phone's clock is a day behind
    Tap("Easy");
    EXPECT_TRUE(CanTap("Start"));
    const int today = OwnLocalGames->day.dayType;
    Tap(today == 2 ? "Tuesday" : "Monday");
    EXPECT_FALSE(Sees("Start"));
    Tap("Friday");
    Wait(1);
    Picture("trials-friday");
}

TEST_F(SoloTest, SelectedTrialStaysSelectedAtMidnight) {
    static constexpr const char* days[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
    Join(Veteran());
    Open(UIControlType::WINDOW_DAY_DUNGEON);
    const auto after = [](int weekday, int count) { return days[(weekday - 1 + count) % 7]; };
    const int today = OwnLocalGames->day.dayType;
    Tap(after(today, 1));
    Tap(Target("slotViews/TitleTextMesh").Nth(1));
    const auto chosen = [this] { return Read("SelectTitleText") + Read("SelectLevelText"); };
    const std::string before = chosen();
    OwnLocalGames->day.curPoint = 0;
    EXPECT_FALSE(CanTap("Start"));
    Step(24 * 3600);
    Wait(1);
    Picture("trials-after-midnight");
    EXPECT_EQ(chosen(), before);
    EXPECT_EQ(OwnLocalGames->day.curPoint, OwnLocalGames->day.maxPoint);
    Tap("Easy");
    EXPECT_TRUE(CanTap("Start"));
    Step(24 * 3600);
    Wait(1);
    EXPECT_FALSE(CanTap("Start"));
    EXPECT_TRUE(Sees(std::string("Opens on ") + after(today, 1)));
}

TEST_F(SoloTest, SelectedStageStaysAfterLevelUpAndMidnight) {
    Join(Veteran());
    const std::tuple<const UIControlType*, const char*, const char*> windows[] = {
        {UIControlType::WINDOW_DAY_DUNGEON, "Friday", "day"},
        {UIControlType::WINDOW_EXP_DUNGEON, "Elly", "gold"},
        {UIControlType::WINDOW_EXP_DUNGEON, "Experience", "experience"},
    };
    for (const auto& [window, tab, name] : windows) {
        SCOPED_TRACE(name);
        Open(window);
        Tap(tab);
        Wait(0.5);
        Tap(Target("slotViews/TitleTextMesh").Nth(1));
        const auto chosen = [this] { return Read("SelectTitleText") + Read("SelectLevelText"); };
        const std::string before = chosen();
        Own().SetLevel(Own().Level() + 1);
        Wait(0.5);
        EXPECT_EQ(chosen(), before) << "after a level-up";
        Step(24 * 3600);
        Wait(1);
        EXPECT_EQ(chosen(), before) << "after midnight";
        Picture(std::string("stage-chosen-") + name);
        Tap("CloseButton");
    }
}

/// If the player hasn't selected a stage yet, the best available one is selected, with all of its rewards visible.
TEST_F(SoloTest, HighestAvailableStageIsSelectedFirst) {
    Join(Veteran());
    const auto gifts = [] { return ::Scene::FindAll<GiftSlots>().at(0)->Slots().size(); };
    Open(UIControlType::WINDOW_ELLY_DUNGEON);
    EXPECT_EQ(Read("SelectLevelText"), "Difficulty: Hard"); // the next difficulty needs level 70
    Picture("gold-highest");
    Tap("Normal");
    Tap("Start");
    ASSERT_TRUE(IsInside());
    Scene().ExitScene();
    UntilPlaying(101);
    Open(UIControlType::WINDOW_ELLY_DUNGEON);
    EXPECT_EQ(Read("SelectLevelText"), "Difficulty: Normal") << "the last one played is selected";
    Tap("CloseButton");

    Open(UIControlType::WINDOW_DAY_DUNGEON);
    EXPECT_EQ(Read("SelectLevelText"), "Difficulty: Easy") << "harder stages open only after easier ones are cleared";
    Tap("Monday");
    Wait(0.5);
    EXPECT_EQ(gifts(), 2u);
    Picture("trials-gifts");
}

TEST_F(SoloTest, MoreEntriesCanBeBoughtWhenNoneAreLeft) {
    Join(Veteran());
    Open(UIControlType::WINDOW_EXP_DUNGEON);
    Picture("gold-stages");
    Tap("Experience");
    Wait(1);
    Picture("experience-stages");
    Tap("Normal");
    EXPECT_EQ(Read("SelectLevelText"), "Difficulty: Normal");
    Own().SetLevel(Own().Level() + 1);
    Wait(0.5);
    EXPECT_EQ(Read("SelectLevelText"), "Difficulty: Normal") << "a level-up doesn't change the selection";
    OnServer([](::User& user) { ResourceDungeons::Of(user).exp.left = 0; });
    LocalGameCommands::RequestLocalGame_Resource({}, true);
    Wait(0.5);
    Tap("CloseButton");
    Open(UIControlType::WINDOW_EXP_DUNGEON);
    Tap("Experience");
    Wait(1);
    Picture("experience-sold-out");
    const int dia = AccountDataManager::Instance()->Dia();
    Tap("GachaButtonActive");
    WaitFor("Buy more entries");
    Tap("OK");
    WaitFor("You have new entries");
    Tap("OK");
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia - 30);
    EXPECT_TRUE(CanTap("Start"));

    Tap("CloseButton");
    Own().LastEnterDungeonType = eLocalGameType::EXP_DUNGEON;
    Open(UIControlType::WINDOW_EXP_DUNGEON);
    EXPECT_EQ(Read("SelectTitleText"), "Training Hall");
    Tap("CloseButton");
    Open(UIControlType::WINDOW_ELLY_DUNGEON);
    EXPECT_EQ(Read("SelectTitleText"), "Coin Vault");
}

TEST_F(SoloTest, EarlyExitMessageDoesNotCoverTheGoal) {
    Join(Veteran());
    Wait(8);
    Open(UIControlType::WINDOW_DAY_DUNGEON);
    Tap("Start");
    ASSERT_TRUE(Within(20, [] { return GameScene_PlayLocal::Current() && !MapLoads(); }));
    Wait(0.5);
    Back();
    WaitFor("Beat the Clock");
    Wait(0.2);
    EXPECT_TRUE(Sees("Please wait a moment."));
    picturesShowNotices = true;
    Picture("trial-too-early");
    const auto heightOf = [](const char* text) {
        const auto all = ::Scene::FindAll<CustomTextMesh>();
        const auto found = std::ranges::find(all, text, [](const auto& each) { return each->Text(); });
        return found == all.end() ? 0 : (*found)->Object().Position().y;
    };
    EXPECT_LT(heightOf("Please wait a moment."), heightOf("Get ready. The battle is about to begin!"));
}

TEST_F(SoloTest, ClearedTrialUnlocksTheNext) {
    Join(Veteran());
    Wait(8);
    Open(UIControlType::WINDOW_DAY_DUNGEON);
    Tap("Start");
    ASSERT_TRUE(Within(60, [] {
        const auto scene = GameScene_PlayLocal::Current();
        return scene && scene->isDungeonFinished;
    }));
    WaitFor("Stage cleared!");
    Wait(1);
    Picture("trial-cleared");
    Back();
    WaitFor("Choose how you go on.");
    const auto own = [] {
        return std::tuple(OwnLocalGames->day.curPoint, OwnLocalGames->day.diff, Own().Gold(), Own().EXP());
    };
    Tap("Other trials");
    Wait(1);
    Picture("trials-after");
    Tap("Normal");
    EXPECT_TRUE(CanTap("Start"));
    Tap("CloseButton");
    UntilPlaying(101);

    const auto before = own(); // the server must report the same values
    LocalGameCommands::RequestLocalGame_Info(eLocalGameType::DAY_DUNGEON, {}, true);
    Wait(0.5);
    EXPECT_EQ(own(), before);
    OnServer([&](::User& user) {
        EXPECT_EQ(std::pair(PlayedBy(user).gold, PlayedBy(user).exp),
                  std::pair(std::get<2>(before), std::get<3>(before)));
    });
}

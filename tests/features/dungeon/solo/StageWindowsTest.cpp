#include "tests/features/dungeon/solo/SoloTest.h"

using namespace testing;

TEST_F(SoloTest, OnlyTodaysTrialCanBeEntered) {
    Join(Veteran());
    Open(UIControlType::WINDOW_DAY_DUNGEON);
    Picture("trials-today");
    EXPECT_TRUE(CanTap("Start"));
    const int today = OwnLocalGames->day.dayType;
    Tap(today == 2 ? "Tuesday" : "Monday");
    EXPECT_FALSE(Sees("Start"));
    Tap("Friday");
    Wait(1);
    Picture("trials-friday");
}

TEST_F(SoloTest, MoreEntriesAreBoughtOnceNoneIsLeft) {
    Join(Veteran());
    Open(UIControlType::WINDOW_EXP_DUNGEON);
    Picture("gold-stages");
    Tap("Experience");
    Wait(1);
    Picture("experience-stages");
    OwnLocalGames->exp.curPoint = 0;
    Tap("CloseButton");
    Open(UIControlType::WINDOW_EXP_DUNGEON);
    Tap("Experience");
    Wait(1);
    Picture("experience-sold-out");
}

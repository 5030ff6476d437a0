// A newcomer whose first day ended in the middle of a lesson.
#include "tests/features/tutorial/TutorialPlayer.h"

namespace {

class SecondDayTest : public TutorialPlayer, public testing::WithParamInterface<int> {};

TEST_P(SecondDayTest, TheLessonGoesOn) {
    const int step = GetParam();
    JoinAtStep(step, {.gold = 1000, .dailyGifts = true, .more = [=](::User& user, OwnedCharacter& made) {
        if (step >= 2) made.Give(user.world, 1006).position = step > 2 ? ITEM_POS::WEAPON : ITEM_POS::INVEN;
        if (step >= 3) made.Give(user.world, 1032);
        if (step >= 9) Belongings::Of(user).GivePet(user.world, 9001);
        if (step >= 10) Belongings::Of(user).GivePet(user.world, 9003);
        if (step >= 13) made.Give(user.world, 4001, 5);
    }});
    FollowUntil(6, [=] { return Tutorial().tutorialStep() != step; });
    const int before = Tutorial().tutorialStep();
    Picture("evening-" + std::to_string(step), {"BattleFieldUI", "TutorialGameWorldUI"});
    Sleep(24);
    PlayOn();
    Wait(3);
    Picture("morning-" + std::to_string(step), {"BattleFieldUI", "TutorialGameWorldUI"});
    EXPECT_EQ(Tutorial().tutorialStep(), before);
    std::cout << testing::PrintToString(Shown()) << std::endl;
    EXPECT_TRUE(FollowUntil(120, [=] { return Tutorial().tutorialStep() > before; }))
        << Tutorial().MainTutoStepController().ToString() << testing::PrintToString(Shown());
}
INSTANTIATE_TEST_SUITE_P(, SecondDayTest, testing::Values(0, 1, 2, 3, 5, 6, 7, 9, 10, 12, 13));

} // namespace

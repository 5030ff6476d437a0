// A new player whose first day ended in the middle of a tutorial step.
#include "tests/features/tutorial/TutorialPlayer.h"

namespace {

class SecondDayTest : public TutorialPlayer, public testing::WithParamInterface<int> {};

TEST_P(SecondDayTest, InterruptedTutorialStepContinues) {
    JoinAtStep(GetParam(), {.dailyGifts = true, .more = [](::User& user, OwnedCharacter& made) {
                                made.Give(user.world, 1006);
                                made.Give(user.world, 4001, 5);
                                Belongings::Of(user).GivePet(user.world, 9001);
                                Belongings::Of(user).GivePet(user.world, 9003);
                            }});
    FollowUntil(6, [] { return false; });
    const int step = Tutorial().tutorialStep();
    Sleep(24);
    PlayOn();
    Wait(2);
    EXPECT_EQ(Tutorial().tutorialStep(), step);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem()) << "daily gifts appear only after the tutorial";
    Picture("second-day-lesson-" + std::to_string(step), {"BattleFieldUI"});
    EXPECT_TRUE(FollowUntil(90, [=] { return Tutorial().tutorialStep() > step; })) << testing::PrintToString(Shown());
}
INSTANTIATE_TEST_SUITE_P(, SecondDayTest, testing::Values(2, 9, 13));

} // namespace

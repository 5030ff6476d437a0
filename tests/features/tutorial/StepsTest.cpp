#include "tests/features/tutorial/TutorialPlayer.h"

namespace {

class StepsTest : public TutorialPlayer, public testing::WithParamInterface<int> {};

TEST_P(StepsTest, TeachesAndLeadsToTheNext) {
    takesPictures = true;
    const int step = GetParam();
    JoinAtStep(step, {.gold = 1000, .more = [step](::User& user, OwnedCharacter& made) {
        if (step >= 2) made.Give(user.world, 1006).position = step > 2 ? ITEM_POS::WEAPON : ITEM_POS::INVEN;
        if (step >= 3) made.Give(user.world, 1032);
        if (step >= 9) Belongings::Of(user).GivePet(user.world, 9001);
        if (step >= 10) Belongings::Of(user).GivePet(user.world, 9003);
        if (step >= 13) made.Give(user.world, 4001, 5);
    }});
    const bool led = FollowUntil(90, [=] { return Tutorial().tutorialStep() > step && (step != 3 && step != 7 && step != 10 ? true : Tutorial().tutorialStep() > step + 1); });
    if (!led) Picture("step-stuck-" + std::to_string(step), {"BattleFieldUI"});
    if (step > 0) EXPECT_GT(pictures, 0) << "nothing was taught";
    EXPECT_TRUE(led) << Tutorial().MainTutoStepController().ToString() << testing::PrintToString(Shown());
}
INSTANTIATE_TEST_SUITE_P(All, StepsTest, testing::Values(0, 1, 2, 3, 5, 6, 7, 9, 10, 12, 13));

} // namespace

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

TEST_F(TutorialPlayer, ARefusedStepStartsOverAndGivesItsGiftOnce) {
    JoinAtStep(1);
    int refusals = 0;
    server.Do([&](World& world) {
        world.answers[Protocol::REQUEST_TUTORIAL_STEP] = [&refusals, answer = CommandAnswer::All().at(Protocol::REQUEST_TUTORIAL_STEP)](
                                                             ::User& user, const GSObject& request, GSObject& reply) {
            if (refusals++ == 0) throw Refused{ResultCode::NOT_VALUE};
            answer(user, request, reply);
        };
    });
    ASSERT_TRUE(FollowUntil(90, [&] { return refusals == 1; }));
    if (CanTap("OK")) Tap("OK");
    EXPECT_EQ(Tutorial().tutorialStep(), 1);
    ASSERT_TRUE(FollowUntil(90, [this] {
        if (CanTap("OK")) Tap("OK");
        return Tutorial().tutorialStep() == 2;
    })) << testing::PrintToString(Shown());
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(1006), 1);
}

TEST_F(TutorialPlayer, ALostConnectionResumesTheStep) {
    JoinAtStep(2, {.more = [](::User& user, OwnedCharacter& made) { made.Give(user.world, 1006); }});
    ASSERT_TRUE(FollowUntil(30, [] { return OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM) != nullptr; }));
    AllowError("Request, Response match error."); // the map of a rejoin comes unasked
    LoseConnection();
    EXPECT_TRUE(FollowUntil(120, [this] {
        if (CanTap("OK")) Tap("OK");
        return Tutorial().tutorialStep() == 3;
    })) << testing::PrintToString(Shown());
}

} // namespace

#include "app/title/intro/IntroUI.h"
#include "engine/Numbers.h"
#include "game/character/player/CharacterManager.h"
#include "tests/features/tutorial/TutorialPlayer.h"
#include "tests/support/DownloadingTest.h"
#include "user/character/UserCharacterData.h"

#include <set>

namespace {

/// Plays only by touch, and touches only what the tutorial points at.
class FirstStepsTest : public Following<DownloadingTest> {
protected:
    void MakeAHero() {
        server.Do([](World& world) { world.Of<TutorialForAll>().on = true; });
        ASSERT_NO_FATAL_FAILURE(SignInAndDownload());
        MakeRowan();
    }
};

TEST_F(FirstStepsTest, LeadFromTheSplashToTheFirstMainQuest) {
    Random::SetSeed(1);
    ASSERT_NO_FATAL_FAILURE(MakeAHero());
    // The dream at the start has its own tests.
    ASSERT_TRUE(FollowUntil(120, [this] { return CanTap("battleTutorialSkipButton"); }));
    Tap("battleTutorialSkipButton");
    Wait(0.5);
    Tap("OK");
    std::vector<int> order{0};
    std::set<int> levelsTold;
    while (order.back() != FirstSteps::Done) {
        const bool led = FollowUntil(180, [&] {
            if (OrvaneUIManager::CheckUIControl(UIControlType::LEVELUP_POPUP))
                levelsTold.insert(CharacterManager::Instance()->CurrentUserCharacterData()->Level());
            return Tutorial().tutorialStep() != order.back();
        });
        if (!led) Picture("first-steps-stuck", {"BattleFieldUI"});
        ASSERT_TRUE(led) << Tutorial().MainTutoStepController().ToString() << testing::PrintToString(Shown());
        order.push_back(Tutorial().tutorialStep());
    }
    EXPECT_THAT(order, testing::ElementsAre(0, 1, 2, 12, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 14))
        << "step 12 comes early because a fight starts";
    EXPECT_THAT(levelsTold, testing::ElementsAre(2, 3, 4));
    // The final box opens only after the daily gift windows are closed.
    ASSERT_TRUE(FollowUntil(60, [this] {
        for (const char* greeting : {"CloseButton", "OK"})
            TryTap(greeting);
        return Sees("You have learned all that you need!");
    }));
    Picture("first-steps-gift");
    const auto own = CharacterManager::Instance()->CurrentUserCharacterData();
    const int gold = own->Gold();
    TapAt({0, 0}); // the player meant this tap for the fight, so it mustn't close the message
    Wait(1);
    EXPECT_TRUE(Sees("You have learned all that you need!"));
    TapAt({0, 0});
    Wait(6);
    EXPECT_GE(own->Gold(), gold + 300);
    EXPECT_TRUE(own->CharQuestInfo.GetDCharQuest(8001)) << "the first story quest has started";
}

} // namespace

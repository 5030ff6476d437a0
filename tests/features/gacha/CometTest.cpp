#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "features/gacha/comet/ThirdGachaResultUI.h"
#include "features/gacha/comet/ThirdGachaResultUIFollowingStar.h"
#include "features/gacha/draws/Prizes.h"
#include "features/shop/ShopCommands.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "tests/support/CoverAll.h"
#include "tests/support/HudWorld.h"

namespace {

using Plan = GachaResultDirectingInfo;
using enum StarColor;

Record Pet(int id) { return Keys({{"1", uint8_t(E_GIFT_TYPE::PET)}, {"2", id}}); }

class CometTest : public HudWorld {
protected:
    int closed = 0;
    Ref<ThirdGachaResultUI> Open(const std::vector<int>& pets,
                                 const std::function<void(ThirdGachaResultUI&)>& prepare = {}) {
        const auto window = As<ThirdGachaResultUI>(OrvaneUIManager::OpenUIControl(UIControlType::THIRD_GACHA_RESULT));
        if (prepare) prepare(*window);
        window->OnClose.Add(nullptr, [this] { closed++; });
        Prizes prizes;
        for (const int id : pets) prizes.goods.push_back(Pet(id));
        window->ShowResult(prizes);
        return window;
    }
    void Touch() {
        WaitUntilTouch();
        TapAt({0, -150});
    }
    void WaitUntilTouch() {
        const auto window = Scene::FindAll<ThirdGachaResultUI>().at(0);
        for (int i = 0; i < 200 && !window->screenTouch->Object().ActiveSelf(); i++) Wait(0.1);
        Wait(0.1);
    }
};

TEST_F(CometTest, ShowsAllPhasesAndElevenPrizes) {
    Open({9001, 9002, 9003, 9014, 9011, 9012, 9016, 9013, 9004, 9021, 9015}, [](auto& show) {
        show.probability.irisProb = 1;
        show.probability.fakeProb = 1;
        show.probability.tierToStartStarProb.back() = {0, 0, 1};
    });
    WaitUntilTouch();
    Picture("comet-floating");
    Back();
    Wait(0.1);
    EXPECT_TRUE(Sees("Tap the screen to go on."));
    Touch();
    Wait(1.2);
    for (int i = 0; i < 4; i++) {
        Picture("comet-flight-" + std::to_string(i), {"iris"});
        Wait(0.8);
    }
    Touch();
    Wait(0.8); // no prize has appeared yet
    Picture("comet-charging", {"iris"});
    Wait(1);
    Picture("comet-rainbow");
    Touch();
    Wait(1.5);
    Picture("comet-burst");
    WaitFor("Show all");
    Wait(0.5);
    Picture("comet-covered");
    Tap(Target("touchTemplate").Nth(3));
    Wait(0.3);
    Picture("comet-one");
    Tap("Show all");
    Wait(0.3);
    EXPECT_TRUE(Sees("Phoenix Fox"));
    Picture("comet-all");
    EXPECT_EQ(closed, 0);
    Touch();
    Wait(0.5);
    EXPECT_EQ(closed, 1);
}

TEST_F(CometTest, EachColourHasItsOwnSky) {
    const std::pair<int, const char*> cases[] = {{9001, "yellow"}, {9013, "blue"}, {9015, "pink"}};
    for (const auto& [pet, name] : cases) {
        Open({pet}, [](auto& show) {
            show.probability.fakeProb = 0;
            show.probability.irisProb = 0;
        });
        Touch();
        WaitUntilTouch();
        Picture(std::string("comet-") + name);
        Tap("Skip");
        Wait(0.3);
        Tap("Show all");
        Wait(0.2);
        Touch();
        Wait(0.5);
    }
    EXPECT_EQ(closed, 3);
}

/// At ten frames a second, with a player who taps all the time.
TEST_F(CometTest, EndsOnceWheneverSkippedOrClosed) {
    const auto music = [] {
        return SoundManager::Instance()->GetAudioChannel(SoundManager::Channel::BGM_SPECIAL)->m_fVolume();
    };
    const float loud = music();
    const auto pass = [this](double seconds) {
        for (double time = 0; time < seconds; time += 0.1) Frame(0.1);
    };
    for (const bool leaves : {false, true})
        for (double moment = 0; moment < 16; moment += 1.5) {
            const auto window = Open({9001, 9016, 9014});
            for (double time = 0; time < moment; time += 0.5) {
                TapAt({0, -150});
                pass(0.5);
            }
            if (leaves) OrvaneUIManager::Instance()->CloseAllUIWithoutException();
            else if (window && window->skipButton->Object().ActiveSelf()) {
                TapAt({356, 206});
                TapAt({356, 206});
            }
            for (int i = 0; i < 100 && !closed; i++) {
                TapAt({0, -194});
                TapAt({0, -150});
                pass(0.3);
            }
            pass(0.5);
            EXPECT_EQ(std::exchange(closed, 0), 1) << moment;
            EXPECT_EQ(music(), loud);
            EXPECT_TRUE(Kit2dUIManager::Instance()->InputFinalEnabled());
        }
}

TEST_F(CometTest, ContinuesAfterBeingCoveredAtAnyStep) {
    for (int covered = 0, steps = 1; covered < steps; covered++) {
        Open({9001, 9015}, [](auto& show) {
            show.probability.irisProb = 1;
            show.probability.fakeProb = 1;
        });
        for (steps = 0; steps < 200 && !closed; steps++) {
            if (steps == covered) CoverAll([this] { Wait(0.5); });
            TapAt({0, -194}); // "Show all"
            TapAt({0, -150});
            for (int i = 0; i < 3; i++) Frame(0.1);
        }
        Wait(0.5);
        EXPECT_EQ(std::exchange(closed, 0), 1) << "covered at step " << covered;
    }
}

TEST_F(CometTest, OmitsUnknownPrizesAndWaitsForTheTap) {
    Open({424242});
    EXPECT_EQ(closed, 1);
    Open({424242, 9001});
    const auto objects = [] { return Scene::All(true).size(); };
    Wait(60);
    const size_t before = objects();
    Wait(540);
    EXPECT_LE(objects(), before);
    Tap("Skip");
    Wait(0.3);
    Tap("Show all");
    Wait(0.2);
    Touch();
    Wait(0.5);
    EXPECT_EQ(closed, 2);
}

TEST_F(CometTest, CanBeClosedIfATableOpensItWithoutPrizes) {
    const auto window = OrvaneUIManager::OpenUIControl(UIControlType::THIRD_GACHA_RESULT);
    Tap("Skip");
    Wait(0.3);
    EXPECT_FALSE(window);
}

TEST_F(CometTest, FitsPortraitScreens) {
    UseScreen(720, 1280);
    TurnTo(ScreenWrapper::ScreenMode::Portrait);
    Open({9001, 9002, 9003, 9014, 9011, 9012, 9016, 9013, 9004, 9021, 9015});
    WaitUntilTouch();
    Tap("Skip");
    Wait(0.5);
    Tap("Show all");
    Wait(0.3);
    EXPECT_TRUE(Sees("Phoenix Fox"));
    Picture("comet-upright", {"Belt"}); // the belt is longer than the screen
}

TEST(CometPlanTest, NeverShowsABetterColourThanThePrize) {
    Plan::Probability chances{.irisProb = 0.5f, .fakeProb = 0.5f, .tierToStartStarProb = {
        {1}, {1}, {0.6f, 0.4f}, {0.4f, 0.6f}, {0.3f, 0.4f, 0.3f}, {0.2f, 0.3f, 0.3f}}};
    const std::pair<const Tier*, StarColor> cases[] = {{Tier::N, Yellow}, {Tier::R, Yellow}, {Tier::SR, Blue},
                                                       {Tier::SSR, Blue}, {Tier::UR, Pink},  {Tier::LR, Rainbow}};
    for (const auto& [tier, end] : cases) {
        int fakes = 0, irises = 0;
        for (int i = 0; i < 1000; i++) {
            const Plan plan = Plan::Make(*tier, chances, [] { return ::Random::Value(); });
            EXPECT_EQ(plan.endStarColor, end);
            EXPECT_LE(plan.startStarColor, end);
            fakes += plan.doFake;
            irises += plan.showIris;
            if (plan.doFake) EXPECT_TRUE(plan.startStarColor <= plan.fakeStarColor && plan.fakeStarColor < end);
            if (plan.showIris) EXPECT_GE(plan.startStarColor, Pink);
        }
        EXPECT_EQ(irises > 0, *tier >= *Tier::UR);
        EXPECT_EQ(fakes > 0, end != Yellow);
    }
}

TEST_F(CometTest, FollowingStarReachesItsTarget) {
    const auto star = SceneObject::Create("star"), target = SceneObject::Create("target");
    target->SetLocalPosition({30, 10, 5});
    const auto follower = star->Add<ThirdGachaResultUIFollowingStar>();
    follower->Init({}, target, {}, {});
    for (int i = 0; i < 600 && !follower->Finished; i++) Frame(1 / 60.0);
    EXPECT_TRUE(follower->Finished);
    EXPECT_FALSE(star->ActiveSelf());
}

} // namespace

#include "tests/features/gacha/DrawShopTest.h"

#include "features/gacha/shops/FourthGachaShopUI.h"
#include "features/gacha/shops/ThirdGachaShopUI.h"
#include "tests/support/Pad.h"

namespace {

/// The draw in the main tutorial, which only shows a pet and gives nothing, in the shops of all editions.
class DrawTutorialTest : public testing::WithParamInterface<ProjectType>, public DrawShopTest {
protected:
    DrawTutorialTest() : DrawShopTest(GetParam()) {}
};

TEST_P(DrawTutorialTest, GivesNothingAndFinishesOnce) {
    Enter();
    OpenShop();
    if (const auto shop = Scene::Find<FourthGachaShopUI>()) shop->ShowTutorialDummy();
    if (const auto shop = Scene::Find<ThirdGachaShopUI>()) shop->ShowTutorialDummy();
    Wait(1.5);
    Picture("tutorial-" + std::string(EnumName(GetParam())), {"starTemplate"});
    EXPECT_FALSE(CanTap("First/odds")) << "the odds window would open behind the tutorial";
    int done = 0;
    Scene::Find<GachaShopWindow>()->RequestTutorial({9014}, [&] { done++; });
    Wait(0.5);
    for (int i = 0; i < 200 && !done; i++) { // these taps get through the animation of any edition
        PullTheLever(*this);
        Wait(0.2);
        TapAt({0, -60});
        Wait(0.2);
        if (CanTap("Show all")) {
            Tap("Show all");
            Wait(0.2);
        }
    }
    Wait(2);
    EXPECT_EQ(done, 1);
    ExpectSameBalances();
}
INSTANTIATE_TEST_SUITE_P(Editions, DrawTutorialTest,
                         testing::Values(ProjectType::Tessary_ENG, ProjectType::Marlowe_TH, ProjectType::Castor_Global,
                                         ProjectType::Halden_Japan));

} // namespace

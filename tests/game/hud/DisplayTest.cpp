#include "engine/Clock.h"
#include "ground/core/time/ServerTime.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/support/HudWorld.h"
#include "user/badges/InducingObject.h"

using enum ScreenWrapper::ScreenMode;
using DisplayTest = HudWorld;

TEST_F(DisplayTest, EachSceneShowsItsWidgets) {
    const std::tuple<const GameScene*, bool, bool, bool> cases[] = {
        // Whether the joystick, the rotate button and the shortcuts are visible.
        {GameScene::Lobby, false, false, false}, {GameScene::Field, true, true, true},
        {GameScene::PVP, true, false, false},    {GameScene::LocalDungeon, true, true, false},
        {GameScene::Login, false, false, false}, {GameScene::House, false, false, false}, // the house isn't loaded
    };
    for (const auto& [scene, pad, turn, shortcuts] : cases) {
        Hud().UpdateSceneDependentUIs(scene);
        EXPECT_EQ(std::tuple(!!Node("vPad"), !!Node("ScreenUI"), !!Node("BFDynamicMenuListUI")),
                  std::tuple(pad, turn, shortcuts)) << scene->ResName;
    }
}

TEST_F(DisplayTest, FullScreenWindowHidesTheHud) {
    const auto& windowShows = OrvaneUIManager::Instance()->OnWindowUIShowingStateChanged;
    windowShows(true);
    Hud().UpdateSceneDependentUIs(GameScene::Field);
    EXPECT_FALSE(Node("vPad"));
    windowShows(false);
    EXPECT_TRUE(CanTap("Jump"));
}

TEST_F(DisplayTest, HudFollowsTheScreenAndRestoresItsOrientation) {
    UseScreen(2340, 1080);
    Wait(1);
    EXPECT_GT(Hud().GetAnchorPos(HudAnchor::LowerRight).x, 854 / 2 / 7.5f + 5);
    Tap("Turn");
    Wait(1);
    EXPECT_EQ(ScreenWrapper::CurScreenMode(), Portrait);
    EXPECT_TRUE(Node("ScreenUI")->IsBelow(*Node("portraitLayout")));
    EXPECT_FALSE(Node("landscapeLayout"));
    EXPECT_TRUE(CanTap("Jump"));

    Hud().DestroyAllBFUIs();
    Wait(1);
    EXPECT_EQ(ScreenWrapper::CurScreenMode(), Landscape);
    EXPECT_FALSE(Hud().isBFUIValid || Hud().ScreenUI);
}

TEST_F(DisplayTest, RebuildLeavesNoOldObjects) {
    const size_t objects = Hud().Object().Tree(true).size();
    const size_t listeners = DayResetAction().Count();
    Build();
    EXPECT_EQ(Hud().Object().Tree(true).size(), objects);
    EXPECT_EQ(DayResetAction().Count(), listeners);
    EXPECT_TRUE(CanTap("Jump"));
}

TEST_F(DisplayTest, ShopBadgeAppearsOnTheFirstOfAMonth) {
    for (const auto& [day, shows] : {std::pair{30, true}, {31, false}}) { // days of June
        // midnight on the server, which is nine hours ahead of the phone
        Clock::Hold(DateTime(2026, 6, 1, 15).AddDays(day - 1).ToUnixMilliseconds(), 0);
        SetServerDayTime(Clock::UtcMilliseconds(), 9);
        DayResetAction()();
        Frame(59);
        EXPECT_NE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::CASH_SHOP), shows);
        Frame(2);
        Frame();
        EXPECT_EQ(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::CASH_SHOP), shows);
    }
}

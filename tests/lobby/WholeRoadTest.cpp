/*
 * Plays the way of a new guest through the real screens: sign-in, download, creation of a hero,
 * back to the title, and into the field with the same hero. The steps build on each other, so most
 * are asserted and end the test at once when they fail.
 */
#include "patch/datacheck/GameScene_DataCheck.h"
#include "tests/DownloadingTest.h"
#include "title/intro/IntroUI.h"
#include "world/GameSettingsManager.h"

namespace {

class WholeRoadTest : public DownloadingTest {};

TEST_F(WholeRoadTest, ANewGuestDownloadsTheGameCreatesAHeroAndFindsHimAgain) {
    OpenMainScreen();
    Tap("Touch to start");
    Tap("Play as a guest");
    // Time advances only while there is no connection yet; after that a frame takes zero seconds.
    ASSERT_TRUE(Await([this] { Frame(Net().NetState() == NetworkStateType::None ? 0.05 : 0); },
                      [] { return Net().NetState() != NetworkStateType::None; }));
    ASSERT_THAT(Next(), testing::EndsWith("MB will be downloaded."));
    Wait(3);
    Picture("datacheck_question", {"Art"});
    Tap("OK");
    const auto scene = As<GameScene_DataCheck>(GameSceneManager::Instance()->GameScene_Base);
    // The upper bound makes sure that the picture shows a download still under way.
    ASSERT_TRUE(Until([&] { return scene->loadingPer.Value() > 0.3f && scene->loadingPer.Value() < 1; }));
    Picture("datacheck_downloading", {"Art"});
    ASSERT_EQ(Next(), "lobby");

    Wait(2);
    Tap(Target("selectBtn").Nth(0)), Wait(2);
    Tap("Next");
    Type("inputTxt", "Rowan");
    Tap("Next"), Wait(3);
    EXPECT_EQ(Read("txtName"), "Rowan");

    Tap("backBtn");
    ASSERT_TRUE(UntilScene(GameScene::Login));
    ASSERT_TRUE(UntilShown(IntroStateType::MAIN_SCREEN));
    Tap("startBtn");
    ASSERT_TRUE(Await([this] { Frame(Net().NetState() == NetworkStateType::None ? 0.05 : 0); },
                      [] { return Net().NetState() != NetworkStateType::None; }));
    ASSERT_EQ(Next(), "lobby"); // nothing is asked
    WaitFor("Rowan");
    Tap("Start");
    ASSERT_TRUE(UntilScene(GameScene::Field));
    const auto world = GameSettingsManager::Instance();
    // The field scene alone isn't enough: the map data must be there and the map process over
    // before input is checked.
    ASSERT_TRUE(Until([&] { return world->CurCurMapData() && !world->IsDuringMapProcess(); }));
    Wait(1);
    EXPECT_FALSE(Masked());
    Picture("field_from_the_title");
}

} // namespace

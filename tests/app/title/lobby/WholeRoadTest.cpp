#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "app/title/intro/IntroUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettings.h"
#include "ground/core/settings/UserGameSettings.h"
#include "tests/support/DownloadingTest.h"

namespace {

class WholeRoadTest : public DownloadingTest {
protected:
    using DownloadingTest::DownloadingTest;
};

TEST_F(WholeRoadTest, NewGuestDownloadsTheGameAndCreatesALastingHero) {
    OpenMainScreen();
    Tap("Touch to start");
    Tap("Play as a guest");
    ASSERT_TRUE(UntilConnecting());
    ASSERT_THAT(Next(), testing::EndsWith("MB will be downloaded."));
    Wait(3);
    Picture("datacheck_question", {"Art"});
    Tap("OK");
    const auto scene = As<GameScene_DataCheck>(GameSceneManager::Instance()->GameScene_Base);
    ASSERT_TRUE(Until([&] { return scene->loadingPer.Value() > 0.3f && scene->loadingPer.Value() < 1; }));
    Picture("datacheck_downloading", {"Art"});
    ASSERT_EQ(Next(), "lobby");

    MakeRowan();
    EXPECT_EQ(Read("txtName"), "Rowan");

    Tap("backBtn");
    ASSERT_TRUE(UntilScene(GameScene::Login));
    ASSERT_TRUE(UntilShown(IntroStateType::MAIN_SCREEN));
    Tap("startBtn");
    ASSERT_TRUE(UntilConnecting());
    ASSERT_EQ(Next(), "lobby"); // without a confirmation popup
    WaitFor("Rowan");
    Tap("Start");
    ASSERT_TRUE(UntilScene(GameScene::Field));
    const auto world = GameSettingsManager::Instance();
    ASSERT_TRUE(Until([&] { return world->CurCurMapData() && !world->IsDuringMapProcess(); }));
    Wait(1);
    EXPECT_FALSE(Masked());
    Picture("field_from_the_title");

    Sleep(24);
    OpenMainScreen();
    Tap("startBtn");
    ASSERT_TRUE(UntilConnecting());
    ASSERT_EQ(Next(), "lobby") << "no question on the next day either";
    WaitFor("Rowan");
}

// Editions of the publisher aren't tested here: they stop at its sign-in page, which the title's tests cover.
class EditionRoadTest : public WholeRoadTest, public testing::WithParamInterface<int> {
protected:
    EditionRoadTest() : WholeRoadTest(static_cast<ProjectType>(GetParam())) {}
};

TEST_P(EditionRoadTest, GuestDownloadsTheGameAndCreatesAHero) {
    UserGameSettings::SetLanguageSetting(Project::curProjectInfo()->GetLanguageList().at(0));
    OpenMainScreen();
    Tap("startBtn");
    if (Project::currentType() != ProjectType::Halden_Japan) Tap("Guest");
    ASSERT_TRUE(UntilConnecting());
    ASSERT_THAT(Next(), testing::HasSubstr("MB"));
    Tap(260072);
    ASSERT_EQ(Next(), "lobby");

    MakeRowan();
    EXPECT_TRUE(CanTap("GameStartBtn"));
    Picture("lobby_edition_" + std::to_string(GetParam()), {"Scenery"});
}

INSTANTIATE_TEST_SUITE_P(All, EditionRoadTest, testing::Values(1, 2, 7, 8, 9, 11, 12));

} // namespace

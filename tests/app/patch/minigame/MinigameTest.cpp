#include "app/patch/MinigameLoader.h"
#include "app/patch/datacheck/NetworkState_DBCheck.h"
#include "app/patch/minigame/MinigameObjects.h"
#include "app/patch/minigame/NewCharacterController.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Scene.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "sample/server/LoginRedirect.h"
#include "tests/support/DownloadingTest.h"
#include "user/saved/PlayerPrefsManager.h"

namespace {

class MinigameTest : public DownloadingTest {
protected:
    void BeginDownload() {
        OpenMainScreen();
        FromJson(*CustomConfig::DefaultConfigSetting(), Json::Map{{"minimumSizeForStartMiniGame", 0}}, "test");
        server.Do([](World& world) { world.Of<LoginRedirect>().isDue = true; });
        Tap("Touch to start");
        Tap("Play as a guest");
        ASSERT_TRUE(Await([this] { Frame(Net().NetState() == NetworkStateType::None ? 0.05 : 0); },
                          [] { return Net().NetState() != NetworkStateType::None; }));
        ASSERT_THAT(Next(), testing::HasSubstr("little game"));
        Tap("OK");
        WaitFor("Clover");
    }
    void Run(double seconds) {
        for (; seconds > 0; seconds -= 1 / 60.0) Frame(1 / 60.0);
    }
    void RunUntil(const std::function<bool()>& done) {
        for (int i = 0; i < 600 && !done(); i++) Frame(1 / 60.0);
        ASSERT_TRUE(done());
    }
    Ref<SceneObject> Game() { return Scene::Find("MinigameLoader"); }
    Ref<SceneObject> Bunny() { return Game()->Find("player"); }
    void Steer(Vector2 way) { Move(PlaceOf("Lever") + way * 40); }
    void JumpAt(float x) {
        RunUntil([&] { return Bunny()->Position().x >= x; });
        Press(PlaceOf("Jump"), 1);
        Run(0.05);
        Lift(1);
        Run(0.3);
    }
    void DropAt(Vector3 place) {
        Bunny()->Get<NewCharacterController>()->ResetController();
        Bunny()->SetPosition({place.x, place.y, -5});
    }
};

TEST_F(MinigameTest, PlaysFromTheTalkToTheScoreThenOpensTheLobby) {
    ASSERT_NO_FATAL_FAILURE(BeginDownload());
    Tap("Next"); // shows the rest of the line at once
    EXPECT_TRUE(Sees("takes a little while."));
    Picture("minigame_talk", {"Lever", "Jump"});
    for (const char* line : {"floating meadows.", "ten minutes.", "Let's hop!"}) {
        Tap("Next");
        WaitFor(line);
    }
    Tap("Next");
    Picture("minigame_tip", {"Lever", "Jump"});
    Tap("OK");
    EXPECT_FALSE(Sees("09:"));
    Tap("OK");
    Run(1.5);
    EXPECT_THAT(Read("remainTimeText"), testing::StartsWith("09:58:"));
    EXPECT_NEAR(Bunny()->Position().y, -316, 0.01);

    Press(PlaceOf("Lever"));
    Steer({1, 0});
    JumpAt(4.6f);
    JumpAt(8.6f);
    Picture("minigame_playing");
    JumpAt(12.6f);
    RunUntil([&] { return Bunny()->Position().x >= 15.45f; });
    Steer({0, 1});
    Run(1.6);
    Lift();
    Run(0.6);
    EXPECT_NEAR(Bunny()->Position().y, -308, 0.01); // over three steps and up the ladder
    EXPECT_EQ(Read("starText"), "2/80");
    Picture("minigame_above");

    for (int stage = 0; stage < MinigameLoader::StageCount; stage++) {
        DropAt({1, -304.f + 32 * stage});
        for (int i = 0; i < 12; i++) Frame(0.1);
        const auto loaded = Game()->Find(Format("Stage_{0}", stage + 1));
        ASSERT_TRUE(loaded) << stage;
        EXPECT_FALSE(Game()->Find(Format("Stage_{0}", stage - 1)));
        for (const auto& star : loaded->GetAllInChildren<MinigameStar>()) {
            DropAt(star->Object().Position() - Vector3{0, 0.5f, 0});
            Frame(0.005);
            Frame(0.005);
        }
    }
    WaitFor("Stars gathered");
    EXPECT_EQ(Read("resultPopupStarText"), "80");
    Picture("minigame_result", {"Lever", "Jump"});

    Tap("Play again");
    Run(0.5);
    EXPECT_EQ(Read("starText"), "0/80");
    EXPECT_EQ(Read("maxStarText"), "80");
    Press(PlaceOf("Lever"));
    Steer({1, 0});
    JumpAt(4.6f);
    Run(0.9);
    Lift();
    EXPECT_EQ(Read("starText"), "1/80"); // stars can be collected again

    ASSERT_TRUE(Until([&] { return Sees("The download is complete."); }));
    Tap("Enter the game");
    ASSERT_EQ(Next(), "lobby");
    EXPECT_EQ(PlayerPrefsManager::GetMinigameScore(), 80);
    EXPECT_FALSE(Game());
}

TEST_F(MinigameTest, TimeEndsARoundAndANewGameStartsOver) {
    ASSERT_NO_FATAL_FAILURE(BeginDownload());
    Tap("Skip");
    Tap("OK");
    Tap("OK");
    ASSERT_TRUE(Until([&] { return Sees("The download is complete."); }));
    Clock::SetScale(100);
    for (int i = 0; i < 100 && !Sees("Stars gathered"); i++) Frame(0.1);
    Clock::SetScale(1);
    EXPECT_EQ(Read("resultPopupStarText"), "0");

    MinigameLoader::DestoryLoader();
    NetworkState_DBCheck::StartMinigame();
    WaitFor("Hello, traveller!");
    EXPECT_FALSE(Sees("Stars gathered"));
    Tap("Skip");
    Tap("OK");
    Tap("OK");
    WaitFor("09:59:");
}

} // namespace

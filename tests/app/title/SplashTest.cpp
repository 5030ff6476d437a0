#include "app/title/intro/splash/SplashScene.h"
#include "app/title/intro/splash/SplashScreenSetting.h"
#include "engine/Template.h"
#include "engine/device/MoviePlayer.h"
#include "engine/sprites/Kit2dSprite.h"
#include "tests/support/ground/Player.h"
#include "tests/support/ground/SampleWorld.h"

namespace {

class SplashTest : public Playing<SampleWorld> {
protected:
    SplashTest() : Playing(Start{.installed = false}) {
        scene->NextSceneName = "Kit/Row"; // any template will do
        scene->OnNextSceneActive.Add(nullptr, [this] { isOver = true; });
    }
    float Brightness() const { return scene->background->Color().r; }

    Ref<SplashScene> scene = Instantiate(Resources::Load<SplashScene>("Scenes/SplashScene"));
    TextureSplash& logo = scene->setting->TextureSplashes.at(0);
    bool isOver = false;
};

TEST_F(SplashTest, TouchSkipsALogoOnlyAfterItHasFadedIn) {
    logo.duration = 10;
    logo.fadeDuration = 1;
    Wait(0.4);
    TapAt({});
    EXPECT_NEAR(Brightness(), 0.5, 0.15);
    Wait(1);
    EXPECT_EQ(Brightness(), 1);
    Picture("title_start");
    TapAt({});
    Wait(0.5);
    EXPECT_NEAR(Brightness(), 0.5, 0.15);
    EXPECT_FALSE(isOver);
    Wait(0.7);
    EXPECT_TRUE(isOver);
    EXPECT_FALSE(scene);
}

TEST_F(SplashTest, MoviesPlayInOrderInTheSystemsPlayer) {
    logo.fadeDuration = 0;
    logo.order = 2;
    scene->setting->MovieSplashes = {{.order = 3, .movieClipName = "late"}, {.order = 1, .movieClipName = "early"},
                                     {.order = 4, .movieClipName = "unplayed"}};
    std::string played;
    *MoviePlayer::system = [&](const std::string& path, Color) { played += path + " "; };
    Wait(1);
    EXPECT_EQ(played, "early ");
    EXPECT_EQ(Brightness(), 1);
    for (int i = 0; i < 60 && played == "early "; i++) Frame(0.02);
    *MoviePlayer::system = nullptr;
    Wait(0.3);
    EXPECT_EQ(played, "early late ");
    EXPECT_TRUE(isOver);
}

} // namespace

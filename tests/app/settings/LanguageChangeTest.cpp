/*
 * Switches the game's language in the settings window and follows the restart this causes, from
 * the login scene back into the field. The one test plays the whole way twice: first as a guest
 * who makes a character, then with the language changed, where neither a sign-in button nor a new
 * character is needed. The two helpers wait for the scenes in between, so their order must follow
 * the game's.
 */
#include "app/title/intro/IntroUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/DownloadingTest.h"

class LanguageChangeTest : public DownloadingTest {
protected:
    LanguageChangeTest() : DownloadingTest(ProjectType::Castor_Global) {}
    /// Goes from the title to the lobby, accepting all downloads.
    void Play(const std::string& way) {
        Tap("startBtn");
        if (!way.empty()) Tap(way);
        ASSERT_TRUE(UntilConnecting());
        std::string next;
        // What comes before the lobby must be a question about a download size in "MB"; another
        // popup fails the test instead of being accepted unseen.
        while ((next = Next()) != "lobby") {
            ASSERT_THAT(next, testing::HasSubstr("MB"));
            Tap(260072);
        }
        Wait(2);
    }
    void UntilInField() {
        ASSERT_TRUE(UntilScene(GameScene::Field));
        const auto world = GameSettingsManager::Instance();
        // The scene alone isn't enough: the map's data must be there and its loading finished
        // before a picture or a tap makes sense.
        ASSERT_TRUE(Until([&] { return world->CurCurMapData() && !world->IsDuringMapProcess(); }));
        Wait(1);
    }
};

TEST_F(LanguageChangeTest, GameRestartsInTheNewLanguage) {
    UserGameSettings::SetLanguageSetting(2);
    OpenMainScreen();
    Play("Guest");
    MakeRowan();
    Tap("GameStartBtn");
    UntilInField();

    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SETTING);
    Wait(0.5);
    ScrollTo("m_languageChangeBtn", "Pages/Game");
    Tap("m_languageChangeBtn");
    Wait(0.3);
    Picture("settings_language", {"Pages", "viewTypeToggleGroup"});
    AllowError("no text"); // the new language's texts are loaded after the restart
    Tap("한국어");
    WaitFor("Change the language to 한국어?");
    Tap("OK");
    ASSERT_TRUE(UntilScene(GameScene::Login));
    // The test began with 2, so 1 can only come from the choice in the list.
    EXPECT_EQ(UserGameSettings::LanguageSetting(), 1);
    for (int i = 0; i < 40; i++) Frame(0.05); // until the window has faded out
    ASSERT_TRUE(UntilShown(IntroStateType::MAIN_SCREEN));
    Play("");
    Tap("GameStartBtn");
    UntilInField();
    Picture("settings_language_changed");
}

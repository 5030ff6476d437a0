#include "app/title/intro/IntroUI.h"
#include "engine/Numbers.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/npc/NPCManager.h"
#include "sample/services/SamplePhone.h"
#include "tests/support/DownloadingTest.h"
#include "tests/support/Pad.h"
#include "user/character/UserCharacterData.h"

namespace {

/// Plays only by touch, on a phone without any downloaded data.
class NewPlayerTest : public DownloadingTest {
protected:
    static constexpr int Elder = 7002;
    SamplePhone phone;

    static UserCharacterData& Own() { return *CharacterManager::Instance()->CurrentUserCharacterData(); }
    static float X() { return CharacterManager::Instance()->PlayerCharacter()->characterState->playerPosition.x * 100; }

    /// Closes the windows of daily and welcome gifts as they open.
    bool PlayUntil(double seconds, const std::function<bool()>& holds) {
        for (; seconds > 0; seconds -= 0.5) {
            if (holds()) return true;
            Wait(0.5);
            for (const char* button : {"CloseButton", "OK"})
                if (CanTap(button)) {
                    Tap(button);
                    Wait(0.5);
                }
        }
        return false;
    }
    void WalkRightTo(float x) {
        const Vector2 pad = PadPlace();
        Press(pad);
        Move(pad + Vector2{40, 0});
        EXPECT_TRUE(PlayUntil(10, [=] { return X() >= x; }));
        Lift();
    }
    void ReadOnTo(const std::string& button) {
        for (int i = 0; i < 30 && !CanTap(button); i++) CanTap("Next") ? Tap("Next") : Wait(0.3);
    }

    void MakeACharacterAndStart() {
        MakeRowan();
        Tap("Start");
        for (int i = 0; i < 4; i++) { // windows open one after another
            ASSERT_TRUE(PlayUntil(30, [this] { return CanTap("Jump"); }));
            Wait(1);
        }
    }
};

TEST_F(NewPlayerTest, PlaysFromTheSplashToAFinishedQuestAndANewLevel) {
    Random::SetSeed(1);
    ASSERT_NO_FATAL_FAILURE(SignInAndDownload());
    ASSERT_NO_FATAL_FAILURE(MakeACharacterAndStart());
    EXPECT_TRUE(Sees("Brookfield"));
    EXPECT_EQ(Own().Level(), 1);

    WalkRightTo(720);
    Tap(NPCManager::Instance()->GetNpcControl(Elder));
    WaitFor("Elder Tobin");
    ReadOnTo("Close");
    Picture("road_elder");
    Tap("Close");

    // A tap on the tracker starts the walk to the meadow and the hunt; a second tap leads back.
    const Target tracked = Target("BattleFieldQuestTemplate").Beside("Too Many Slimes");
    Tap(tracked);
    ASSERT_TRUE(PlayUntil(60, [this] { return Sees("Willow Meadow"); }));
    ASSERT_TRUE(PlayUntil(60, [this] { return Sees("3/5"); }));
    Picture("road_hunt", {"NotificationBox"});
    const auto quest = Own().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false);
    ASSERT_TRUE(PlayUntil(60, [&] { return quest->isCompleteQuestCount_01(); }));
    Wait(1);
    Tap(tracked);
    ASSERT_TRUE(PlayUntil(60, [this] { return CanTap("Next") || CanTap("Complete"); }));

    ReadOnTo("Complete");
    const auto gold = Own().Gold();
    Tap("Complete");
    Wait(2);
    EXPECT_EQ(Own().Gold(), gold + 50);
    ReadOnTo("Accept");
    Tap("Accept");
    WaitFor(107120); // the next quest is in the tracker
    EXPECT_GE(Own().Level(), 2);
    Wait(4);
    Picture("road_done");

    std::vector<std::string> told;
    for (const auto& event : phone.attribution->events) told.push_back(event.token);
    EXPECT_THAT(told, testing::ElementsAre("splash", "terms", "start", "signup", "patch-asked", "patch-begun",
                                           "patch-done", "loaded", "hero", "level-2", "quest-1-done", "quest-2"));
}

} // namespace

#include "engine/device/Input.h"
#include "engine/device/KeyFinger.h"
#include "engine/device/OnScreenKeyboard.h"
#include "game/character/player/UIInputManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/net/wire/MovementPacket.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/support/HudWorld.h"

using enum ScreenWrapper::ScreenMode;

class PadTest : public HudWorld {
protected:
    PadTest() {
        UserGameSettings::SetFloatingJoystick(true);
        Pad().OnChangeHorizontalInput.Add(&listener, [this](HORIZONTALINPUT to) {
            way.x = float(to);
            reports++;
        });
        Pad().OnChangeVerticalInput.Add(&listener, [this](VERTICALINPUT to) {
            way.y = float(to);
            reports++;
        });
        Controls().jumpButton.OnDown.Add(&listener, [this] {
            jumps++;
            jumping = true;
        });
        Controls().jumpButton.OnUp.Add(&listener, [this] { jumping = false; });
        middle = At("lever");
    }
    static UIInputManager& Controls() { return *UIInputManager::Instance(); }
    static VPad& Pad() { return Controls().vPad; }

    struct : Mortal {} listener;
    Vector2 middle, way;
    int reports = 0, jumps = 0;
    bool jumping = false;
};

TEST_F(PadTest, ReportsEachChangeOfDirectionOnce) {
    Press(middle);
    const std::pair<Vector2, Vector2> cases[] = {
        {{9, -9}, {0, 0}},   {{20, 0}, {1, 0}},   {{-30, 30}, {-1, 1}},
        {{0, -20}, {0, -1}}, {{400, 60}, {1, 0}}, // far outside the joystick, a small vertical part is ignored
    };
    for (const auto& [offset, expected] : cases) {
        Move(middle + offset);
        Wait(0.1);
        EXPECT_EQ(way, expected) << offset.x << ", " << offset.y;
    }
    EXPECT_EQ(reports, 7);
    EXPECT_NEAR((At("handleSprite") - middle).Length(), 48, 0.5);
    Lift();
    EXPECT_EQ(way, Vector2{});
    EXPECT_NEAR((At("handleSprite") - middle).Length(), 0, 0.5);
}

TEST_F(PadTest, FloatingJoystickAppearsUnderTheFinger) {
    UserGameSettings::SetFloatingJoystick(false);
    EXPECT_FALSE(Node("lever"));
    const Vector2 start = middle + Vector2{100, 40};
    Press(start);
    EXPECT_EQ(way, Vector2{});
    EXPECT_NEAR((At("lever") - start).Length(), 0, 1);
    Move(start + Vector2{-30, 0});
    Wait(0.1);
    EXPECT_EQ(way, (Vector2{-1, 0}));
    Lift();
    EXPECT_FALSE(Node("lever"));
}

TEST_F(PadTest, KnobStaysUnderTheFingerInPortraitMode) {
    TurnTo(Portrait);
    UseScreen(480, 854);
    Wait(1);
    const Vector2 finger = At("lever") + Vector2{60, 0};
    Press(finger);
    EXPECT_EQ(way, (Vector2{1, 0}));
    EXPECT_NEAR((At("handleSprite") - finger).Length(), 0, 2);
}

TEST_F(PadTest, HidingTheControlsReleasesAllInput) {
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"hidden", [] { Hud().HideBattleFieldContainer(); }},
        {"turned", [this] { TurnTo(Portrait); }},
        {"rebuilt", [this] { Build(); }},
    };
    for (const auto& [name, takeAway] : ways) {
        Hud().ShowBattleFieldContainer();
        TurnTo(Landscape);
        Press(middle + Vector2{40, 0}, 0);
        Press(PlaceOf("Jump"), 1);
        ASSERT_TRUE(jumping && way.x == 1) << name;
        takeAway();
        Lift(0);
        Lift(1);
        EXPECT_EQ(way, Vector2{}) << name;
        EXPECT_FALSE(jumping) << name;
    }
}

TEST_F(PadTest, KeysReplaceTouches) {
    const auto key = [this](const char* name, bool down) {
        KeyFinger::Feed(name, down);
        Wait(0.15);
    };
    for (const bool fixed : {true, false}) {
        UserGameSettings::SetFloatingJoystick(fixed);
        key("Right", true);
        key("Up", true);
        key("Space", true);
        EXPECT_EQ(way, (Vector2{1, 1}));
        EXPECT_TRUE(jumping);
        key("Right", false);
        key("Space", false);
        EXPECT_EQ(way, (Vector2{0, 1}));
        EXPECT_FALSE(jumping);
        key("Up", false);
        EXPECT_FALSE(Pad().IsTouching());
    }
    for (int tap = 0; tap < 2; tap++) { // pressed and released within one frame
        KeyFinger::Feed("Space", true);
        KeyFinger::Feed("Space", false);
        Frame(0.1);
    }
    Wait(0.3);
    EXPECT_EQ(jumps, 4);

    key("Right", true);
    auto writing = OnScreenKeyboard::Open("");
    key("Space", true); // types a space
    EXPECT_TRUE(Input::Touches().empty());
    writing = nullptr;
    Wait(0.15);
    EXPECT_EQ(way, (Vector2{1, 0})) << "the key was held down all the time";
    key("Right", false);
    key("Space", false);
    EXPECT_EQ(jumps, 4);

    OrvaneUIManager::YesPopup("Wait");
    Wait(1);
    key("Space", true);
    EXPECT_TRUE(Input::Touches().empty()) << "it would tap the popup over the button";
}

#include "engine/device/KeyFinger.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Pad.h"
#include "user/character/UserCharacterData.h"

/// The town has a ladder from the ground to a platform.
class WalkTest : public FieldTest {
protected:
    static constexpr float Ground = 800, Platform = 640, Ladder = 1488;
    static constexpr int Thumb = 0, OtherThumb = 1;

    void Enter(const Hero& hero) {
        UseScreen(1280, 720);
        Join(hero);
        Wait(0.2);
        pad = PadPlace();
    }
    static UIInputManager& Controls() { return *UIInputManager::Instance(); }
    static Vector2 Where() { return PixelOf(Me()); }
    static MovementStates State() { return Me().CharacterState().movementState; }
    void Steer(Vector2 way) { Move(pad + way * 40, Thumb); }
    void Jump() {
        Press(PlaceOf("Jump"), OtherThumb);
        Wait(0.06);
        Lift(OtherThumb);
    }
    /// The greatest height above the ground during this time.
    float HighestIn(double seconds) {
        float highest = 0;
        for (double t = 0; t < seconds; t += 0.04) {
            Wait(0.04);
            highest = std::max(highest, Ground - Where().y);
        }
        return highest;
    }

    Vector2 pad;
};

TEST_F(WalkTest, WalksAndJumpsTwiceWithTwoFingers) {
    Enter({.level = 5, .x = 950, .y = 784, .more = [](auto&, OwnedCharacter& c) {
               c.exp = 660;
               c.hp = 142;
           }});
    Jump();
    const float once = HighestIn(2);
    EXPECT_GT(once, 100);
    EXPECT_NEAR(Where().x, 950, 1);
    Picture("field");

    Press(pad, Thumb);
    Steer({-1, 0});
    Wait(1);
    const float turn = Where().x;
    EXPECT_LT(turn, 850);
    Steer({1, 0});
    Jump();
    Wait(0.64);
    Jump(); // the second jump counts only once the first stops rising
    EXPECT_GT(HighestIn(0.6), once + 30);
    EXPECT_GT(Where().x, turn + 100);
    Lift(Thumb);
    Wait(2);
    EXPECT_EQ(State(), MovementStates::Idle);
}

TEST_F(WalkTest, ShortTouchBetweenTwoFramesCounts) {
    Enter({.level = 5, .x = 950, .y = 784});
    Wait(1);
    TapAt(PlaceOf("Jump"));
    EXPECT_GT(HighestIn(2), 100);
    EXPECT_EQ(State(), MovementStates::Idle) << "once";

    for (const float side : {-1.f, 1.f, -1.f}) {
        Press(pad, Thumb);
        Steer({side, 0});
        Lift(Thumb);
        Wait(0.1);
        EXPECT_EQ(Me().CharacterState().facingDirection, side);
    }
}

TEST_F(WalkTest, ReleasingTheJoystickStopsTheHeroEvenWhileInputIsBlocked) {
    Enter({.level = 5, .x = 700, .y = 784});
    Unanswered({Protocol::REQUEST_PET_BOOK_LIST});
    Press(pad, Thumb);
    Steer({1, 0});
    Wait(0.3);
    Protocol::REQUEST_PET_BOOK_LIST->Send();
    Wait(0.3);
    const float there = Where().x;
    EXPECT_GT(there, 750) << "he keeps running until then";
    Lift(Thumb);
    Wait(1);
    EXPECT_TRUE(Masked());
    EXPECT_NEAR(Where().x, there, 40);
}

TEST_F(WalkTest, ClimbsTheLadderAndDropsFromIt) {
    Enter({.level = 5, .x = 1488, .y = 784, .more = [](auto&, OwnedCharacter& c) { c.exp = 660; }});
    Press(pad, Thumb);
    Steer({0, 1});
    Wait(0.25);
    Steer({0, 0});
    Picture("controls_climb");
    EXPECT_EQ(State(), MovementStates::Climb);
    Steer({0, 1});
    Wait(2);
    EXPECT_NEAR(Where().y, Platform, 16);
    Steer({0, 0});
    Wait(0.2);
    Steer({0, -1});
    Wait(0.2);
    EXPECT_EQ(State(), MovementStates::Climb);
    Jump();
    EXPECT_EQ(State(), MovementStates::Air);
    Wait(1.5);
    EXPECT_NEAR(Where().x, Ladder, 16);
    EXPECT_NEAR(Where().y, Ground, 16);
}

TEST_F(WalkTest, ClimbsALadderNextToAnNpc) {
    Enter({.level = 5, .x = 950, .y = 784});
    Me().playerMovement->SetToPosition(14.8f, 8.0001f);
    Me().playerMovement->AutoSetState();
    Wait(0.5);
    EXPECT_EQ(State(), MovementStates::Idle);
    Press(pad, Thumb);
    Steer({0, 1});
    Wait(0.1);
    EXPECT_EQ(State(), MovementStates::Climb);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

TEST_F(WalkTest, RunsUpAndDownASlopeWithoutFalling) {
    Enter({.level = 10, .map = 102, .x = 1800, .y = 784});
    int falls = 0;
    Me().playerMovement->OnFallDown.Add(nullptr, [&] { falls++; });
    Press(pad, Thumb);
    Steer({1, 0});
    Wait(1.3);
    EXPECT_NEAR(Where().y, 704, 1);
    Steer({-1, 0});
    Wait(1.5);
    EXPECT_NEAR(Where().y, Ground, 1);
    EXPECT_EQ(falls, 0);
}

TEST_F(WalkTest, StopsAtAWall) {
    Enter({.level = 10, .map = 102, .x = 2400, .y = 784});
    Press(pad, Thumb);
    Steer({-1, 0});
    Wait(1);
    EXPECT_NEAR(Where().x, 72 * 32, 1);
    EXPECT_NEAR(Where().y, Ground, 1);
}

TEST_F(WalkTest, ReconnectAtTheMapsEdgeKeepsThePosition) {
    Enter({.x = 1900, .y = 784});
    Press(pad, Thumb);
    Steer({1, 0});
    Wait(3);
    Lift(Thumb);
    Wait(1);
    const float edge = Where().x;
    EXPECT_GT(edge, 1940);
    LoseConnection();
    UntilPlaying(101);
    EXPECT_NEAR(Where().x, edge, 2);
}

TEST_F(WalkTest, StopsAtACeiling) {
    Enter({.level = 10, .map = 102, .x = 1776, .y = 784});
    Press(PlaceOf("Jump"), OtherThumb);
    EXPECT_NEAR(HighestIn(1.5), Ground - 32.5 * 16, 9); // without the ceiling, two jumps would reach 350
}

TEST_F(WalkTest, CatchesARopeInTheAirAndClimbsUp) {
    Enter({.level = 10, .map = 102, .x = 13 * 32 + 16, .y = 784});
    Press(pad, Thumb);
    Steer({0, 1});
    Wait(0.2);
    EXPECT_EQ(State(), MovementStates::Idle) << "the rope is out of reach";
    Jump();
    Wait(0.1);
    EXPECT_EQ(State(), MovementStates::Climb);
    Wait(1);
    EXPECT_NEAR(Where().y, 41 * 16, 1);
}

TEST_F(WalkTest, HangsFromARopeAndMovesAlongIt) {
    Enter({.level = 10, .map = 102, .x = 85 * 32, .y = 500});
    Press(pad, Thumb);
    Steer({-1, 0});
    Jump();
    Wait(1.1);
    ASSERT_EQ(State(), MovementStates::Climb);
    const float caught = Where().x;
    Wait(0.4);
    EXPECT_NEAR(Where().x, caught - 80, 8);
    EXPECT_NEAR(Where().y, 25.5 * 16, 1);
    Wait(2);
    EXPECT_GT(Where().y, 30 * 16) << "he falls at the end of the rope";
}

TEST_F(WalkTest, DuringAFightPortalsNeedAStraightUpwardMove) {
    constexpr int town = 101, meadow = 102;
    const auto map = [] { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; };
    Enter({.level = 10, .x = 1740, .y = 784});
    const Vector2 attack = PlaceOf("Attack");
    Press(pad, Thumb);
    for (int blow = 0; blow < 8; blow++) {
        Steer(Vector2{blow % 2 ? -1.f : 1.f, 0.6f});
        Press(attack, OtherThumb);
        Wait(0.1);
        Lift(OtherThumb);
        Wait(0.6);
        ASSERT_EQ(map(), town) << Where().x;
    }
    Steer({0, 1});
    UntilPlaying(meadow);
}

TEST_F(WalkTest, KeysWalkAndJump) {
    Enter({.x = 950, .y = 784});
    KeyFinger::Feed("Left", true);
    Wait(0.4);
    EXPECT_LT(Where().x, 900);
    KeyFinger::Feed("Space", true);
    EXPECT_GT(HighestIn(0.5), 100);
}

TEST_F(WalkTest, InputReleasedWhileBlockedIsntStuckAfterwards) {
    Enter({});
    Press(pad, Thumb);
    Steer({1, 0});
    Press(PlaceOf("Jump"), OtherThumb);
    Press(PlaceOf("Attack"), 2);
    EXPECT_TRUE(Me().playerAttack->attackInput);
    Controls().SetInput(false);
    Lift(Thumb);
    Lift(OtherThumb);
    Lift(2);
    Wait(2);
    const Vector2 rest = Where();
    Jump();
    Controls().SetInput(true);
    EXPECT_LT(HighestIn(1), 17);
    EXPECT_EQ(Where(), rest);
    EXPECT_FALSE(Me().playerAttack->attackInput);
}

TEST_F(WalkTest, FightingBeginnerGetsNoWalkingHint) {
    Enter({.map = 102});
    for (int blow = 0; blow < 14; blow++) {
        Tap("Attack");
        Wait(0.8);
    }
    EXPECT_FALSE(Controls().vPad.IsDoingGuideAnimation());
}

TEST_F(WalkTest, IdleBeginnerGetsHintsForTheControls) {
    const auto hints = [] {
        return std::pair(Controls().vPad.IsDoingGuideAnimation(), Controls().attackButton.IsDoingGuideAnimation());
    };
    const auto idle = [this](double seconds) {
        for (int i = 0; i < seconds * 4; i++) Step(0.25);
    };
    Enter({.map = 102}); // the map has ore to gather, but no place to fish
    idle(7);
    EXPECT_EQ(hints(), std::pair(false, false));
    idle(4);
    EXPECT_EQ(hints(), std::pair(true, true));
    Picture("controls_guide");
    TapAt(pad);
    Wait(0.1);
    EXPECT_EQ(hints(), std::pair(false, true));
    OrvaneUIManager::YesPopup("Wait");
    idle(11);
    EXPECT_EQ(hints(), std::pair(false, false));
}

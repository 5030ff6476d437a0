#pragma once
#include "app/patch/minigame/physics/PhysSystem.h"

/// The movement of the minigame's character: walking, jumping and climbing. It doesn't need a scene; each Step says
/// what to show and play.
struct Climber {
    enum class State : int { Walking = 0, Jumping = 1, Ladder = 2 };
    enum class Pose : int { Kept, Idle, Run, JumpUp, JumpDown, LadderIdle, LadderUp, LadderDown };
    struct Input {
        int horizontal = 0, vertical = 0; // -1, 0 or 1
        bool jumpPressed = false;
    };
    struct Step {
        Pose pose = Pose::Kept;
        bool leftGround = false, jumped = false, airJumped = false, landed = false, walked = false, climbed = false;
    };
    // In world units and seconds.
    static constexpr float forwardSpeed = 3, jumpSpeed = 6, maxFallVelocity = -6, climbSpeed = 3, gravity = -10;

    Vector2 position;
    State state = State::Jumping;
    // the ground or ladder that the character is on; null in the air
    std::shared_ptr<const MapPhsysics::Line> usingLand;
    float xVel = 0, yVel = 0;
    int remainAirJumpCount = 0, lastDirection = 1;

    Step Advance(MapPhsysics::PhysSystem& world, const Input& input, float dt);

private:
    void Walk(MapPhsysics::PhysSystem& world, const Input& input, float dt, Step& step);
    void Fly(MapPhsysics::PhysSystem& world, const Input& input, float dt, Step& step);
    void Climb(MapPhsysics::PhysSystem& world, const Input& input, float dt, Step& step);
    void TakeOff(const Input& input, float upwards, int airJumps, Step& step);
    bool TakeLadder(const MapPhsysics::Collision& hit, float height, float shift);
    bool TakeLand(const MapPhsysics::Collision& hit);
    void Face(const Input& input) { lastDirection = input.horizontal ? input.horizontal : lastDirection; }
};

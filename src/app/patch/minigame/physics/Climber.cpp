/*
 * Moves the character by one time step. Advance picks the handler for the state at the start of
 * the step, so a change of state takes effect in the next one. The handlers send rays through the
 * PhysSystem and change state through TakeOff, TakeLadder and TakeLand. These keep usingLand set
 * on ground and ladders, where Walk and Climb use it unchecked, and null in the air.
 */
#include "app/patch/minigame/physics/Climber.h"

#include <algorithm>

using namespace MapPhsysics;

static constexpr float Gap = 1e-4f; // keeps a ray slightly off the current line
static constexpr float GroundReach = 0.1f, AirReach = 0.16f; // how far away a ladder can be, to either side

Climber::Step Climber::Advance(PhysSystem& world, const Input& input, float dt) {
    Step step;
    if (state == State::Walking) Walk(world, input, dt, step);
    else if (state == State::Jumping) Fly(world, input, dt, step);
    else Climb(world, input, dt, step);
    return step;
}

void Climber::TakeOff(const Input& input, float upwards, int airJumps, Step& step) {
    state = State::Jumping;
    usingLand = nullptr;
    // The sideways speed is fixed here; in the air only an air jump with the lever to one side
    // changes it.
    xVel = input.horizontal * forwardSpeed;
    yVel = upwards;
    remainAirJumpCount = airJumps;
    Face(input);
    step.leftGround = true;
}

bool Climber::TakeLadder(const Collision& hit, float height, float shift) {
    if (!hit.IsTriggered()) return false;
    state = State::Ladder;
    usingLand = hit.triggered.back()->line;
    // Moves the character onto the ladder's own x. A height beyond the ladder gives its nearer
    // end.
    usingLand->GetYProjPoint(height, position);
    position.y += shift;
    return true;
}

bool Climber::TakeLand(const Collision& hit) {
    for (const LineCollider* each : hit.collided)
        if (each->line->lineType == Line::LineType::Land) {
            state = State::Walking;
            usingLand = each->line;
            position = hit.projectedPos;
        }
    // The callers are flying or climbing, so Walking can only come from the loop. Walls and
    // ceilings give false.
    return state == State::Walking;
}

void Climber::Walk(PhysSystem& world, const Input& input, float dt, Step& step) {
    step.pose = input.horizontal ? Pose::Run : Pose::Idle;
    Face(input);
    if (input.jumpPressed) {
        TakeOff(input, jumpSpeed, 1, step);
        step.jumped = true;
        position.y += Gap;
        return;
    }
    if (!input.horizontal && !input.vertical) return;

    const Vector2 from = position;
    // A walking character searches along its path; a standing one has no path, so its ray is
    // widened to both sides.
    const float x = from.x + input.horizontal * forwardSpeed * dt, reach = input.horizontal ? 0 : GroundReach;
    Vector2 ground;
    const bool found = usingLand->GetXProjPoint(x, ground);
    position = {x, ground.y + Gap};
    step.walked = true;
    // This ray runs just below the ground to find ladders that lead down. The shift of -Gap starts
    // the climb under the land, which would otherwise stop it at once.
    if (input.vertical < 0 &&
        TakeLadder(world.CheckRay({from.x - reach, from.y - 2 * Gap}, {x + reach, ground.y - Gap}), ground.y, -Gap))
        return;

    // The second ray runs just above the ground, where it meets walls and ladders that lead up.
    const Collision hit = world.CheckRay({from.x - reach, from.y + Gap}, {x + reach, ground.y + 2 * Gap});
    if (input.horizontal && (hit.IsCollided() || hit.IsTriggered())) position = hit.projectedPos;
    const bool blocked = std::ranges::any_of(hit.collided, [](const LineCollider* each) {
        return each->line->lineType == Line::LineType::LeftWall || each->line->lineType == Line::LineType::RightWall;
    });
    if (input.vertical > 0) TakeLadder(hit, ground.y, Gap);
    // Past the end of the ground, a wall holds the character back. Without one it falls from rest,
    // with two air jumps instead of the one left after a jump.
    if (!found && !blocked) TakeOff(input, 0, 2, step);
}

void Climber::Fly(PhysSystem& world, const Input& input, float dt, Step& step) {
    step.pose = yVel >= 0 ? Pose::JumpUp : Pose::JumpDown;
    Face(input);
    // An air jump works only while falling, not on the way up.
    if (input.jumpPressed && remainAirJumpCount > 0 && yVel < 0) {
        yVel = jumpSpeed;
        if (input.horizontal) xVel = input.horizontal * forwardSpeed;
        remainAirJumpCount--;
        step.airJumped = true;
    }
    // Falling speeds are negative, so max limits them: -5.9 with dt 0.05 would become -6.4 and is
    // held at -6.
    yVel = std::max(maxFallVelocity, yVel + gravity * dt);
    const Vector2 from = position, to = from + Vector2{xVel, yVel} * dt;
    if (to == from) return;

    if (input.vertical > 0) {
        // Sorting the ends by x lets the reach widen the ray on both sides, whichever way the
        // character flies.
        const Vector2 left = from.x <= to.x ? from : to, right = from.x <= to.x ? to : from, reach{AirReach, 0};
        step.landed = TakeLadder(world.CheckRay(left - reach, right + reach), to.y, 0);
        if (step.landed) return;
    }
    const Collision hit = world.CheckRay(from, to);
    position = hit.projectedPos;
    // Hitting a wall or ceiling corrects the position but keeps both speeds, so the character
    // slides along it.
    step.landed = TakeLand(hit);
}

void Climber::Climb(PhysSystem& world, const Input& input, float dt, Step& step) {
    const float speed = input.vertical * climbSpeed;
    if (input.jumpPressed) {
        // With the lever down, the character lets go and drops at climbing speed instead of
        // jumping up.
        TakeOff(input, speed >= 0 ? jumpSpeed : -climbSpeed, 1, step);
        step.jumped = true;
        position.x += Gap * input.horizontal;
        return;
    }
    step.pose = speed > 0 ? Pose::LadderUp : speed < 0 ? Pose::LadderDown : Pose::LadderIdle;
    step.climbed = speed != 0;
    const Vector2 from = position, gap{0, Gap};
    const bool found = usingLand->GetYProjPoint(from.y + speed * dt, position);
    const bool overTheTop = !found && speed > 0;
    // At the top, position is the ladder's upper end. An upward ray would pass through land there,
    // so a short downward one looks for it.
    const Collision hit = overTheTop ? world.CheckRay(position + gap, position - gap) : world.CheckRay(from, position);
    if (!found && speed < 0) position.y -= Gap;
    // Land ends the climb at either end of the ladder. Without it the character flies on at its
    // climbing speed.
    if (!TakeLand(hit) && !found) TakeOff(input, speed, 2, step);
}

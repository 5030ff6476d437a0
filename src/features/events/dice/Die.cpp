/*
 * Draws a die as six flat pictures and plays its throw. OnWake builds a chain of nodes, stand,
 * tilted and body, and the other methods only turn the body or lift its parent. Roll fixes the
 * resting rotation first, and OnFrame then adds a spin and hops that fade to nothing, so the die
 * always ends in that rest.
 */
#include "features/events/dice/Die.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(Die);

static constexpr int Sides = 6;
static constexpr Vector3 Up{0, 1, 0}, Viewer{0, 0, -1};

// 4 needs no turn: it is on top of the unrotated body, so it takes the default.
Quaternion Die::RotationOf(int number) {
    switch (number) {
    case 1: return Quaternion::AngleAxis(90, {1, 0, 0});
    case 2: return Quaternion::AngleAxis(90, {0, 0, 1});
    case 3: return Quaternion::AngleAxis(180, {0, 0, 1});
    case 5: return Quaternion::Euler(-90, 0, 180);
    case 6: return Quaternion::Euler(0, 90, -90);
    default: return {};
    }
}

/// The rotation that turns a picture from the viewer to that side of the die.
static Quaternion Facing(Vector3 side) {
    const float towards = Dot(side, Viewer);
    // For the front and back sides the cross product would be zero and give no axis, so both are
    // handled apart.
    if (towards > 0.9f) return {};
    return towards < -0.9f ? Quaternion::AngleAxis(180, Up) : Quaternion::AngleAxis(90, Cross(Viewer, side));
}

void Die::OnWake() {
    // The die is seen from above, with a corner in front. Its depth is scaled down, so that it stays within its window.
    const auto stand = SceneObject::Create("Stand", &Object());
    stand->SetLocalScale({1, 1, 0.05f});
    const auto tilted = SceneObject::Create("Tilted", stand);
    tilted->SetLocalRotation(Quaternion::AngleAxis(52, {-1, 0, 0}) * Quaternion::AngleAxis(28, Up));
    body = SceneObject::Create("Body", tilted);
    place = stand->LocalPosition();
    for (int number = 1; number <= Sides; number++) {
        // The resting rotation brings this side to the top, so its inverse applied to Up tells
        // where the side sits on the unrotated body. For 3, a half turn, that is the bottom.
        const Vector3 side = RotationOf(number).Inverse() * Up;
        const auto picture = SceneObject::Create("Side" + std::to_string(number), body);
        picture->SetLocalPosition(side * (Size / 2 / PixelsPerUnit));
        picture->SetLocalRotation(Facing(side));
        const auto sprite = picture->Add<Kit2dSprite>();
        sprite->SetSprite("die_" + std::to_string(number));
        sprite->SetDimensions({Size, Size});
    }
    Object().SetLayerOfTree(Object().layer);
}

void Die::Show(int number) {
    // The previous rest stays in place, so a Roll with such a number still plays and ends there.
    if (number < 1 || number > Sides) return;
    atRest = RotationOf(number);
    body->SetLocalRotation(atRest);
}

void Die::Roll(int number, std::function<void()> call) {
    Show(number);
    whenDone = std::move(call);
    time = 0;
}

void Die::OnFrame() {
    if (!IsRolling()) return;
    time = std::min(time + Clock::DeltaTime(), Duration);
    // The square makes the spin slow down. After 0.6 of 1.2 seconds, left is 0.5 and turn 0.25, so
    // 225 and 160 degrees remain.
    const float left = 1 - time / Duration, turn = left * left;
    body->SetLocalRotation(Quaternion::Euler(900 * turn, 640 * turn, 0) * atRest);
    constexpr float highest = 46 / PixelsPerUnit, hops = 3;
    // Three hops, each lower than the last. The parent is moved, not the body, so the spin does
    // not affect the direction of the hop.
    body->Parent()->SetLocalPosition(Up * (highest * left * std::fabs(std::sin(hops * 3.14159f * left))));
    if (IsRolling()) return;
    // The callback is taken out before it runs, so it may start another Roll without its new
    // callback being cleared.
    if (const auto call = std::exchange(whenDone, nullptr)) call();
}

#include "game/monster/drops/DropMotions.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/sprites/Kit2dSprite.h"

#include <numbers>

namespace DropMotions {

static float Eased(float t, float duration) { return std::sin(Clamp01(t / duration) * std::numbers::pi_v<float> / 2); }

Vector3 ChestOf(const SceneObject& character) {
    const Vector3 feet = character.Position();
    return {feet.x, feet.y + 0.5f, DropDepth};
}

Routine ChangeScaleObject(Ref<Kit2dSprite> sprite, float startScale, float targetScale, float durationTime) {
    for (float t = 0; t < durationTime && sprite; t += Clock::DeltaTime()) {
        sprite->SetScale(Vector3{1, 1, 1} * Lerp(startScale, targetScale, Eased(t, durationTime)));
        co_yield nullptr;
    }
}

Routine MoveObject(Ref<SceneObject> object, Vector3 startPos, Vector3 targetPos, float durationTime) {
    for (float t = 0; t < durationTime && object; t += Clock::DeltaTime()) {
        object->SetLocalPosition(Lerp(startPos, targetPos, Eased(t, durationTime)));
        co_yield nullptr;
    }
}

Routine MoveObject(Ref<SceneObject> object, Vector3 startPos, Ref<SceneObject> targetTrans, float durationTime,
                   float targetDis) {
    for (float t = 0; t < durationTime && object && targetTrans; t += Clock::DeltaTime()) {
        object->SetLocalPosition(Lerp(startPos, ChestOf(*targetTrans), Eased(t, durationTime)));
        if ((ChestOf(*targetTrans) - object->LocalPosition()).Length() < targetDis) break;
        co_yield nullptr;
    }
}

Routine SpinObject(Ref<SceneObject> object, Vector3 angles, Vector3 speeds, float durationTime) {
    const Quaternion start = object->LocalRotation();
    for (float t = 0; t < durationTime && object; t += Clock::UnscaledDeltaTime()) {
        angles = angles + speeds * Clock::UnscaledDeltaTime();
        object->SetLocalRotation(Quaternion::Euler(angles.x, angles.y, angles.z));
        if (std::max({angles.x, angles.y, angles.z}) > 1080) break;
        co_yield nullptr;
    }
    if (object) object->SetLocalRotation(start);
}

Routine RotateObject(Ref<SceneObject> object, Vector3 targetEulerAngles, float durationTime) {
    const auto [x, y, z] = targetEulerAngles;
    const Quaternion start = object->LocalRotation(), way = start.Inverse() * Quaternion::Euler(x, y, z);
    // Rotates the shorter way, around a single axis.
    const float side = way.w < 0 ? -1 : 1, half = std::acos(std::min(std::abs(way.w), 1.f));
    const float size = std::sin(half);
    for (float t = 0; t < durationTime && object; t += Clock::UnscaledDeltaTime()) {
        const float angle = half * Eased(t, durationTime), share = size > 0 ? side * std::sin(angle) / size : 0;
        object->SetLocalRotation(start * Quaternion{way.x * share, way.y * share, way.z * share, std::cos(angle)});
        co_yield nullptr;
    }
}

} // namespace DropMotions

#pragma once
#include "engine/SceneObject.h"

class Kit2dSprite;

/// Movements of drops: fast at first, then slower. Each ends when its object is destroyed.
namespace DropMotions {

inline constexpr float DropDepth = -7;

Vector3 ChestOf(const SceneObject& character);

// These use game time.
Routine ChangeScaleObject(Ref<Kit2dSprite> sprite, float startScale, float targetScale, float durationTime);
Routine MoveObject(Ref<SceneObject> object, Vector3 startPos, Vector3 targetPos, float durationTime);
/// Moves the object towards a character's chest until the distance is below targetDis.
Routine MoveObject(Ref<SceneObject> object, Vector3 startPos, Ref<SceneObject> targetTrans, float durationTime,
                   float targetDis);

// These use real time.
Routine SpinObject(Ref<SceneObject> object, Vector3 angles, Vector3 speeds, float durationTime); // at most three turns
Routine RotateObject(Ref<SceneObject> object, Vector3 targetEulerAngles, float durationTime);

} // namespace DropMotions

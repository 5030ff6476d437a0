#pragma once
#include "engine/SceneObject.h"

class Kit2dSprite;

/// How what a monster leaves behind moves: fast at first, then slower. A motion ends with its object.
namespace DropMotions {

inline constexpr float DropDepth = -7;

Vector3 ChestOf(const SceneObject& character);

// In game time.
Routine ChangeScaleObject(Ref<Kit2dSprite> sprite, float startScale, float targetScale, float durationTime);
Routine MoveObject(Ref<SceneObject> object, Vector3 startPos, Vector3 targetPos, float durationTime);
/// To a character's chest, wherever it goes, until it is that near.
Routine MoveObject(Ref<SceneObject> object, Vector3 startPos, Ref<SceneObject> targetTrans, float durationTime,
                   float targetDis);

// In real time.
Routine SpinObject(Ref<SceneObject> object, Vector3 angles, Vector3 speeds, float durationTime); // three turns at most
Routine RotateObject(Ref<SceneObject> object, Vector3 targetEulerAngles, float durationTime);

} // namespace DropMotions

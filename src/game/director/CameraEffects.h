#pragma once
#include "game/director/BD_Effect.h"

#include <optional>

// After these effects the camera stays as it is until Reset. The default target is the camera's normal state, and the
// default start is its current one.

class BD_CameraZoom : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, Action action = {});
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, float targetZoomFactor,
              Action action = {});
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, float targetZoomFactor,
              std::optional<float> startZoomFactor, Action action);

private:
    void ResetValue() override;
    float from = 1;
};

/// Rotates a camera, in degrees around x and y. Turns the shorter way.
class BD_CameraRotate : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, Action action = {});
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, Vector2 targetRotation,
              Action action = {});
    void Play(eOrvaneCameraType targetCameraType, AnimCurveType curveType, float durationTime, Vector2 targetRotation,
              std::optional<Vector2> startRotation, Action action);

private:
    void ResetValue() override;
    Vector2 from;
};

/// Moves the main camera in a straight line.
class BD_CameraMove : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;
    void Play(AnimCurveType curveType, float durationTime, Vector3 targetPos, Vector3 startPos, Action action = {});
    // Does nothing if an object is null.
    void Play(AnimCurveType curveType, float durationTime, Ref<SceneObject> targetTrans, Vector3 targetOffset,
              bool targetUseLocalPos, Action action = {});
    void Play(AnimCurveType curveType, float durationTime, Ref<SceneObject> targetTrans, Vector3 targetOffset,
              bool targetUseLocalPos, Ref<SceneObject> startTrans, Vector3 startOffset, bool startUseLocalPos,
              Action action = {});

private:
    void ResetValue() override;
    Ref<SceneObject> curPoint; // the point that the camera follows
};

/// Moves the main camera to an object, which may itself be moving, and zooms, in game time. Resets the camera if the
/// object is destroyed.
class BD_CameraTransform : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;
    void Play(Ref<SceneObject> target, float zoom, AnimCurveType moveCurve, AnimCurveType zoomCurve, float durationTime,
              Vector2 offset, Action action = {});

private:
    Routine Travel(Ref<SceneObject> target, float zoom, AnimCurveType moveCurve, AnimCurveType zoomCurve,
                   float durationTime, Vector2 offset);
    void ResetValue() override;
    Ref<SceneObject> curPoint;
};

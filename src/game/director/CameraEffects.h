#pragma once
#include "game/director/BD_Effect.h"

#include <optional>

// These leave the camera as their run ends, until Reset. Without a target they go to the camera's default, without a
// start they begin where it is.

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

/// In degrees about x and y, the shorter way round.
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

/// Leads the main camera along a straight path.
class BD_CameraMove : public BD_Effect {
public:
    using BD_Effect::BD_Effect;
    void Init() override;
    void Play(AnimCurveType curveType, float durationTime, Vector3 targetPos, Vector3 startPos, Action action = {});
    // Nothing happens if an object is absent.
    void Play(AnimCurveType curveType, float durationTime, Ref<SceneObject> targetTrans, Vector3 targetOffset,
              bool targetUseLocalPos, Action action = {});
    void Play(AnimCurveType curveType, float durationTime, Ref<SceneObject> targetTrans, Vector3 targetOffset,
              bool targetUseLocalPos, Ref<SceneObject> startTrans, Vector3 startOffset, bool startUseLocalPos,
              Action action = {});

private:
    void ResetValue() override;
    Ref<SceneObject> curPoint; // what the camera follows
};

/// Leads the main camera to an object, which may move, and zooms, in game time. It is reset if the object goes.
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

/*
 * Moves, zooms and turns the cameras over time. The zoom, the rotation and the straight move each
 * reduce their overloads to one Play that hands a set of steps to Start, while the close-up runs
 * as a routine of its own. The main camera is moved through a marker object: StartCameraWork makes
 * the camera follow it, the effect moves the marker, and StopCameraWork ends this. Init must
 * create the marker before the first Play.
 */
#include "game/director/CameraEffects.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

static void MakeMarker(Ref<SceneObject>& marker) {
    // Keeps an existing marker, so a second Init doesn't replace the one that the camera may be
    // following.
    if (!marker) marker = SceneObject::Create("CurPoint", EffectManager::Instance()->camMovePointRoot);
}

// Zoom.

void BD_CameraZoom::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, Action action) {
    Play(type, curve, duration, director.CameraOf(type).default_ZoomFactor, std::move(action));
}

void BD_CameraZoom::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, float target, Action action) {
    Play(type, curve, duration, target, std::nullopt, std::move(action));
}

void BD_CameraZoom::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, float target,
                         std::optional<float> start, Action action) {
    const auto camera = director.CameraOf(type).camera;
    // The end step writes the target itself, so the final zoom doesn't depend on the last value
    // that apply was given.
    Start({.curve = curve,
           .duration = duration,
           .prepare = [=, this] { from = start.value_or(camera->ZoomFactor()); },
           .apply = [=, this](float nt) { camera->SetZoomFactor(Lerp(from, target, nt)); },
           .end = [=] { camera->SetZoomFactor(target); }},
          std::move(action));
}

void BD_CameraZoom::ResetValue() {
    // The effect doesn't record which camera it zoomed, so both are set.
    director.mainCam.camera->SetZoomFactor(director.mainCam.default_ZoomFactor);
    director.uiCam.camera->SetZoomFactor(director.uiCam.default_ZoomFactor);
}

// Rotation.

static float LerpAngle(float from, float to, float t) { return from + std::remainder(to - from, 360.f) * Clamp01(t); }

void BD_CameraRotate::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, Action action) {
    Play(type, curve, duration, director.CameraOf(type).default_Rotation.XY(), std::move(action));
}

void BD_CameraRotate::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, Vector2 target, Action action) {
    Play(type, curve, duration, target, std::nullopt, std::move(action));
}

void BD_CameraRotate::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, Vector2 target,
                           std::optional<Vector2> start, Action action) {
    const Ref<SceneObject> camera = &director.CameraOf(type).camera->Object();
    // LerpAngle takes the shorter way: from 350 to 10 degrees, std::remainder(-340, 360) is 20, so
    // nt 0.5 gives 360, which is the same as 0. The rotation around z is set to 0 at each step.
    const auto turn = [=, this](float nt) {
        camera->SetRotation(Quaternion::Euler(LerpAngle(from.x, target.x, nt), LerpAngle(from.y, target.y, nt), 0));
    };
    Start({.curve = curve,
           .duration = duration,
           .prepare = [=, this] { from = start.value_or(camera->Rotation().EulerAngles().XY()); },
           .apply = turn,
           .end = [=] { turn(1); }},
          std::move(action));
}

void BD_CameraRotate::ResetValue() {
    director.mainCam.camera->Object().SetRotation({});
    director.uiCam.camera->Object().SetRotation({});
}

// Movement in a straight line.

static Vector3 PointFrom(const SceneObject& object, Vector3 offset, bool useLocalPos) {
    return useLocalPos ? object.Matrix().Direction(object.LocalPosition() + offset) : object.Position() + offset;
}

void BD_CameraMove::Init() { MakeMarker(curPoint); }

void BD_CameraMove::Play(AnimCurveType curve, float duration, Vector3 targetPos, Vector3 startPos, Action action) {
    // The marker must be at startPos before the camera starts to follow it, or the camera would go
    // to the place where the previous move left the marker.
    Start({.curve = curve,
           .duration = duration,
           .prepare = [=, this] { curPoint->SetPosition(startPos); },
           .begin = [this] { director.mainCam.stageMapCamera->StartCameraWork(curPoint, {}); },
           .apply = [=, this](float nt) { curPoint->SetPosition(Lerp(startPos, targetPos, nt)); }},
          std::move(action));
}

void BD_CameraMove::Play(AnimCurveType curve, float duration, Ref<SceneObject> target, Vector3 offset, bool useLocalPos,
                         Action action) {
    const Ref<SceneObject> camera = &director.mainCam.camera->Object();
    Play(curve, duration, target, offset, useLocalPos, camera, {}, false, std::move(action));
}

void BD_CameraMove::Play(AnimCurveType curve, float duration, Ref<SceneObject> target, Vector3 targetOffset,
                         bool targetUseLocalPos, Ref<SceneObject> start, Vector3 startOffset, bool startUseLocalPos,
                         Action action) {
    // The action isn't called in this case either.
    if (!target || !start) return;
    // Both objects become fixed points here, so a target that moves later isn't followed.
    // BD_CameraTransform does follow it.
    Play(curve, duration, PointFrom(*target, targetOffset, targetUseLocalPos),
         PointFrom(*start, startOffset, startUseLocalPos), std::move(action));
}

void BD_CameraMove::ResetValue() {
    director.mainCam.stageMapCamera->StopCameraWork();
    director.uiCam.camera->Object().SetPosition(director.uiCam.default_Position);
}

// Close-up.

void BD_CameraTransform::Init() { MakeMarker(curPoint); }

void BD_CameraTransform::Play(Ref<SceneObject> target, float zoom, AnimCurveType moveCurve, AnimCurveType zoomCurve,
                              float durationTime, Vector2 offset, Action action) {
    Start(Travel(target, zoom, moveCurve, zoomCurve, durationTime, offset), std::move(action), PutBack::No);
}

Routine BD_CameraTransform::Travel(Ref<SceneObject> target, float zoom, AnimCurveType moveCurve,
                                   AnimCurveType zoomCurve, float durationTime, Vector2 offset) {
    const auto camera = director.mainCam.camera;
    const Vector3 from = camera->Object().Position();
    curPoint->SetPosition(from);
    director.mainCam.stageMapCamera->StartCameraWork(curPoint, {});
    co_yield RealWait(delayTime);

    const float fromZoom = camera->ZoomFactor();
    // Each frame blends from the fixed start to the target's current position, so the path bends
    // towards a moving target. When the curve gives 0.5 and the start is x 0, a target at x 10
    // puts the marker at 5; if the target has moved to 20, at 10.
    for (float elapsed = 0, part = 0; part < 1;) {
        co_yield nullptr;
        // The target can be destroyed while the routine is suspended, so this check must come
        // after the yield and before the position is read.
        if (!target) co_return Finish(PutBack::Yes);
        elapsed += Clock::DeltaTime();
        // After 0.5 of 2 seconds, part is 0.25. A duration of 0 or less gives 1 at once, which
        // avoids the division and ends the loop in its first pass.
        part = durationTime > 0 ? Clamp01(elapsed / durationTime) : 1;
        const Vector2 at =
            Lerp(from.XY(), target->Position().XY() + offset, director.GetAnimCurveByType(moveCurve, part));
        // Only x and y follow the target. The depth stays as it was at the start.
        curPoint->SetPosition({at.x, at.y, from.z});
        camera->SetZoomFactor(Lerp(fromZoom, zoom, director.GetAnimCurveByType(zoomCurve, part)));
    }
    co_yield RealWait(waitTime);
    Finish(PutBack::No);
}

void BD_CameraTransform::ResetValue() {
    director.mainCam.stageMapCamera->StopCameraWork();
    // BD_CameraZoom changes the same zoom factor, so resetting this effect also undoes a zoom made
    // by that one.
    director.mainCam.camera->SetZoomFactor(director.mainCam.default_ZoomFactor);
}

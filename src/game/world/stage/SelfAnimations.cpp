/*
 * Implements small components that move, turn, tint or switch off the object they sit on. They
 * don't call one another. Most do a little work per frame from the time elapsed, while shaking and
 * one-shot clips run as routines started by a call or by enabling the object. NameFields ties the
 * settings to names, and BillBoard alone looks outside its object, to a camera.
 */
#include "game/world/stage/SelfAnimations.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/models/Animation.h"
#include "engine/models/ModelRenderer.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/time/YieldInstructionCache.h"

#include <numbers>

COMPONENT(UVAnimation);
COMPONENT(VibratingEffect);
COMPONENT(AnimationEndBehavior);
COMPONENT(SimpleFadeColor);
COMPONENT(AniMeshRendererColor);
COMPONENT(LandEffect);
COMPONENT(ParticleRot);
COMPONENT(BillBoard);

static constexpr float Pi = std::numbers::pi_v<float>;

void UVAnimation::NameFields(Fields& f) { f("uvAnimationRate", uvAnimationRate); }

void UVAnimation::OnFrame() {
    const auto renderer = Object().Get<MeshRenderer>();
    if (!renderer || !renderer->OwnMaterial()) return;
    // Starts again from 0 in the frame after an offset has reached 1, so it doesn't grow without
    // end: 1.02 is still shown once.
    if (uvOffset.x >= 1) uvOffset.x = 0;
    if (uvOffset.y >= 1) uvOffset.y = 0;
    uvOffset = uvOffset + uvAnimationRate * Clock::DeltaTime();
    renderer->OwnMaterial()->SetColor("_MainTexOffset", {uvOffset.x, uvOffset.y, 0, 0});
}

void VibratingEffect::NameFields(Fields& f) {
    f("radius", radius);
    f("effectTime", effectTime);
    f("weightCurve", weightCurve);
}

void VibratingEffect::StartEffect() {
    // if the object is already shaking, it isn't at its origin
    if (!std::exchange(shaking, true)) origin = Object().LocalPosition();
    // Ends a shake in progress, so that two routines don't move the object at once; the new one
    // runs for the full time.
    StopAllRoutines();
    StartRoutine(Shake());
}

void VibratingEffect::StopEffect() {
    // Clearing the flag keeps OnEnable from restarting the shake. The next StartEffect takes the
    // place where the object stopped as its origin, and onFinished isn't called.
    shaking = false;
    StopAllRoutines();
}

Routine VibratingEffect::Shake() {
    // With an effectTime of 0 the body never runs, so nothing is divided by zero and the effect
    // finishes at once.
    for (float t = 0; t < effectTime; t += Clock::UnscaledDeltaTime()) {
        // The square root spreads the points evenly over the disc; without it they would crowd at
        // the centre. A random 0.25 gives half the radius, which encloses a quarter of the area.
        const float reach = weightCurve.Evaluate(t / effectTime) * radius * std::sqrt(Random::Value());
        const float angle = Random::Range(0.f, 2 * Pi);
        co_yield nullptr;
        Object().SetLocalPosition(origin + Vector3{std::cos(angle), std::sin(angle), 0} * reach);
    }
    // Flag and position are restored before the callback, so that it can start a new shake from
    // the true origin.
    shaking = false;
    Object().SetLocalPosition(origin);
    // Calls a copy, because the callback may replace onFinished while it runs.
    if (const auto finished = onFinished) finished();
}

void AnimationEndBehavior::NameFields(Fields& f) { f("isDestroy", isDestroy); }

Routine AnimationEndBehavior::PlayOnce() {
    const auto anim = Object().Get<Animation>();
    const auto states = anim->States();
    const auto named = anim->State(anim->playAutomatically);
    // Falls back to the first clip if none has the name set in playAutomatically.
    const auto clip = named || states.empty() ? named : states[0];
    anim->Stop();
    anim->Play(clip->name);
    // Waits for the clip's length instead of asking whether it still plays.
    co_yield YieldInstructionCache::WaitForSeconds(clip->Length());
    if (isDestroy) Destroy(&Object());
    else Object().SetActive(false);
}

void SimpleFadeColor::NameFields(Fields& f) {
    f("from", from);
    f("to", to);
    f("animationCurve", animationCurve);
    f("animationTime", animationTime);
}

void SimpleFadeColor::OnFrame() {
    time += Clock::DeltaTime();
    // Keeps the fraction of the cycles passed: after 5 seconds with an animationTime of 2, 2.5
    // becomes 0.5. At the end of a cycle the curve starts over.
    const float blend = animationCurve.Evaluate(std::fmod(time / animationTime, 1.f));
    Object().Get<Kit2dSprite>()->SetColor(Lerp(from, to, blend));
}

void AniMeshRendererColor::NameFields(Fields& f) {
    f("NewColor", NewColor);
    f("ShaderPropertyName", ShaderPropertyName);
}

void AniMeshRendererColor::OnStart() {
    if (const auto model = Object().Get<ModelRenderer>()) materials = model->OwnMaterials();
    else materials = {Object().Get<MeshRenderer>()->OwnMaterial()};
    // Nulls are dropped here, so OnFrame can use the materials without a test.
    std::erase(materials, nullptr);
    if (!materials.empty()) nowColor = materials[0]->GetColor(ShaderPropertyName);
}

void AniMeshRendererColor::OnFrame() {
    // Stores the new colour and compares the old one in a single step, so the materials are
    // written only in frames where it changed.
    if (std::exchange(nowColor, NewColor) == NewColor) return;
    for (const auto& each : materials) each->SetColor(ShaderPropertyName, NewColor);
}

void LandEffect::NameFields(Fields& f) { f("m_fSpeed", m_fSpeed); }

void LandEffect::OnFrame() {
    // Multiplying on the right turns about the object's own axis. A speed of 90 over a frame of
    // 0.02 seconds adds 1.8 degrees.
    Object().SetLocalRotation(Object().LocalRotation() * Quaternion::Euler(0, 0, m_fSpeed * Clock::DeltaTime()));
}

void ParticleRot::NameFields(Fields& f) {
    f("rotationValue", rotationValue);
    f("worldSpace", worldSpace);
}

void ParticleRot::OnFrame() {
    const Vector3 degrees = rotationValue * Clock::DeltaTime();
    const Quaternion turn = Quaternion::Euler(degrees.x, degrees.y, degrees.z);
    // The order of the factors picks the axes: the turn on the left uses the world's, on the right
    // the object's own.
    if (worldSpace) Object().SetRotation(turn * Object().Rotation());
    else Object().SetLocalRotation(Object().LocalRotation() * turn);
}

void BillBoard::NameFields(Fields& f) {
    f("IsRealBillBoard", IsRealBillBoard);
    f("IsReverseFace", IsReverseFace);
    f("IsTransformBillBoard", IsTransformBillBoard);
    f("XRotationLock", XRotationLock);
    f("YRotation", YRotation);
    f("IsZRotAble", IsZRotAble);
    f.Optional("targetCameraTransform", targetCameraTransform);
}

void BillBoard::OnLateFrame() {
    // Looks up the field's camera when no target is set and keeps it for later frames.
    if (!targetCameraTransform) targetCameraTransform = &StageMapCamera::Main()->Object();
    const Quaternion aboutFace = Quaternion::Euler(0, IsReverseFace ? 0 : 180, 0);
    // Copies the camera's rotation, whatever the object's position. This mode comes first, so the
    // flags for the other modes have no effect while it is on.
    if (IsRealBillBoard) return Object().SetRotation(targetCameraTransform->Rotation() * aboutFace);
    const Vector3 way = targetCameraTransform->Position() - Object().Position();
    // A camera as far above the object as it is away horizontally gives a pitch of -45 degrees.
    const float pitch = std::atan2(-way.y, std::hypot(way.x, way.z)) * 180 / Pi;
    // The yaw is measured from the z axis: a camera straight along x gives 90 degrees, one along z
    // gives 0.
    if (IsTransformBillBoard) Object().SetRotation(Quaternion::Euler(pitch, std::atan2(way.x, way.z) * 180 / Pi, 0));
    else
        Object().SetRotation(Quaternion::Euler(XRotationLock ? 0 : pitch, YRotation,
                                               IsZRotAble ? Object().Rotation().EulerAngles().z : 0));
}

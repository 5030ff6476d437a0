#include "ground/ui/widgets/effects/LoopingEffects.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/effects/TimedStep.h"

#include <numbers>

COMPONENT(TweensScale);
COMPONENT(Twinkle);
COMPONENT(FadeColor);
COMPONENT(SpinMove);
COMPONENT(CloudMove);
COMPONENT(PrefabAnimation);

void TweensScale::NameFields(Fields& f) {
    f("scaleUpDurationTime", scaleUpDurationTime);
    f("waitTimeAfterScaleUp", waitTimeAfterScaleUp);
    f("scaleDownDurationTime", scaleDownDurationTime);
    f("waitTimeAfterScaleDown", waitTimeAfterScaleDown);
    f("tweenScaleDurationTime", tweenScaleDurationTime);
    f("targetMaxScale", targetMaxScale);
    f("targetMinScale", targetMinScale);
    f("scaleUpAnimCurve", scaleUpAnimCurve);
    f("scaleDownAnimCurve", scaleDownAnimCurve);
}

void TweensScale::OnEnable() {
    orginalScale = Object().LocalScale();
    if (const auto runner = CoroutineManager::Instance()) {
        runner->AddCoroutine(this, Pulse());
        runner->AddCoroutine(this, SwitchOffLater());
    }
}

void TweensScale::OnDisable() {
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
    Object().SetLocalScale(orginalScale);
}

Routine TweensScale::Pulse() {
    while (true) {
        co_yield Half(targetMinScale, targetMaxScale, scaleUpDurationTime, scaleUpAnimCurve);
        co_yield CoroutineManager::Wait(waitTimeAfterScaleUp);
        co_yield Half(targetMaxScale, targetMinScale, scaleDownDurationTime, scaleDownAnimCurve);
        co_yield CoroutineManager::Wait(waitTimeAfterScaleDown);
    }
}

Routine TweensScale::Half(Vector3 from, Vector3 to, float seconds, AnimationCurve curve) {
    co_yield TimedStep(seconds, Clock::UnscaledDeltaTime,
                       [&](float t) { Object().SetLocalScale(Lerp(from, to, curve.Evaluate(t))); });
    Object().SetLocalScale(to);
}

Routine TweensScale::SwitchOffLater() {
    co_yield CoroutineManager::Wait(tweenScaleDurationTime);
    SetEnabled(false);
}

void Twinkle::NameFields(Fields& f) {
    f("repeatSeconds", repeatSeconds);
    f("target", target);
}

void Twinkle::OnStart() { CoroutineManager::Instance()->AddCoroutine(this, Blink()); }

Routine Twinkle::Blink() {
    while (target) {
        co_yield CoroutineManager::Wait(repeatSeconds);
        if (target) target->SetActive(!target->ActiveSelf());
    }
}

void FadeColor::NameFields(Fields& f) {
    f("strobeSpeed", strobeSpeed);
    f("originalColor", originalColor);
    f("fadeColor", fadeColor);
    f("strobeDuration", strobeDuration);
}

void FadeColor::OnEnable() {
    if (!targetSprite) targetSprite = Object().Get<Kit2dSprite>();
    OnAfterFrame();
}

void FadeColor::OnAfterFrame() {
    if (!targetSprite || !(strobeDuration > 0)) return;
    const float wave = 1 - std::fabs(std::fmod(Clock::UnscaledTime() / strobeDuration, 2.f) - 1);
    targetSprite->SetColor(fadeColor.Evaluate(strobeSpeed.Evaluate(wave)));
}

void FadeColor::OnDisable() {
    if (targetSprite) targetSprite->SetColor(originalColor);
}

void SpinMove::NameFields(Fields& f) {
    f("direction", direction);
    f("Speed", Speed);
}

void SpinMove::OnEnable() {
    angle = 0;
    OnAfterFrame();
}

void SpinMove::OnAfterFrame() {
    Object().SetLocalRotation(Quaternion::Euler(0, 0, angle));
    angle = std::fmod(angle + Speed * static_cast<float>(direction), 360.f);
}

void CloudMove::NameFields(Fields& f) {
    InPixels(f, "moveRange", moveRange);
    f("speed", speed);
}

void CloudMove::Set(float newRange, float newSpeed) {
    moveRange = newRange;
    speed = newSpeed;
    deltaValue = 0;
    if (ActiveAndEnabled()) Object().SetLocalPosition(_orgPos);
}

void CloudMove::OnEnable() {
    _orgPos = Object().LocalPosition();
    deltaValue = 0;
}

void CloudMove::OnFrame() {
    deltaValue = std::fmod(deltaValue + speed * 5 * Clock::DeltaTime(), 2 * std::numbers::pi_v<float>);
    Object().SetLocalPosition(_orgPos + Vector3{0, std::sin(deltaValue) * moveRange, 0});
}

void CloudMove::OnDisable() { Object().SetLocalPosition(_orgPos); }

void PrefabAnimation::NameFields(Fields& f) {
    f("frameList", frameList);
    f("scaleCurve", scaleCurve);
    f("frameDelay", frameDelay);
}

void PrefabAnimation::Init() {
    index = 0;
    for (const auto& each : frameList) each->SetActive(each == frameList.front());
}

void PrefabAnimation::PlayOnce() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    Init();
    if (!frameList.empty()) CoroutineManager::Instance()->AddCoroutine(this, PlayFrames());
}

Routine PrefabAnimation::PlayFrames() {
    for (; index < std::ssize(frameList); index++) {
        const Ref<SceneObject> frame = frameList[index];
        frame->SetActive(true);
        if (index < std::ssize(scaleCurve)) CoroutineManager::Instance()->AddCoroutine(this, PlayAnimation(index, 0));
        co_yield CoroutineManager::Wait(frameDelay);
        frame->SetActive(false);
    }
    co_yield CoroutineManager::Wait(frameDelay);
    if (index > 0) frameList[--index]->SetActive(false);
}

Routine PrefabAnimation::PlayAnimation(int frame, float startTime) {
    const auto scale = [&](float t) {
        const float size = scaleCurve[frame].Evaluate(t);
        frameList[frame]->SetLocalScale({size, size, frameList[frame]->LocalScale().z});
    };
    co_yield TimedStep(frameDelay, Clock::DeltaTime, scale, startTime + Clock::DeltaTime());
    scale(1);
}

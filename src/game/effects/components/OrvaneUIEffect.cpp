#include "game/effects/components/OrvaneUIEffect.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"

COMPONENT(OrvaneUIEffect);

static void Call(const OrvaneUIEffect::Action action) { // by value, as the action may replace itself
    if (action) action();
}

void OrvaneUIEffect::NameFields(Fields& f) {
    f("isAutoPlay", isAutoPlay);
    f("isLifeTime", isLifeTime);
    f("lifeTime", lifeTime);
    f("curAnim", curAnim);
    f("curAnimActiveTime", curAnimActiveTime);
    f("curAnimStartPos", curAnimStartPos);
    f("curAnimDestPos", curAnimDestPos);
    f("curAnimX", curAnimX);
    f("curAnimY", curAnimY);
    f("curAnimZ", curAnimZ);
    f("scaleAnim", scaleAnim);
    f("isScaleAnimLoop", isScaleAnimLoop);
    f("scaleAnimActiveTime", scaleAnimActiveTime);
    f("scaleSpeed", scaleSpeed);
    f("scaleAnimX", scaleAnimX);
    f("scaleAnimY", scaleAnimY);
    f("scaleAnimZ", scaleAnimZ);
    f("fadeIn", fadeIn);
    f("fadeOut", fadeOut);
    f("fadeInActiveTime", fadeInActiveTime);
    f("fadeOutActiveTime", fadeOutActiveTime);
}

void OrvaneUIEffect::OnStart() {
    if (isAutoPlay) Play();
}

void OrvaneUIEffect::Play() {
    SetLifeTime();
    SetCurveAnimation();
    SetScaleAnimation();
    SetFadeIn();
    SetFadeOut();
}

void OrvaneUIEffect::Run(Routine routine) { CoroutineManager::Instance()->AddCoroutine(this, std::move(routine)); }

void OrvaneUIEffect::SetLifeTime() {
    if (!isLifeTime) return;
    if (OnLiftTimeAction) Run(Live());
    else Destroy(&Object(), lifeTime);
}

Routine OrvaneUIEffect::Live() {
    co_yield CoroutineManager::Wait(lifeTime);
    Destroy(&Object()); // takes effect at the end of the frame
    Call(OnLiftTimeAction);
}

void OrvaneUIEffect::SetCurveAnimation() {
    if (curAnim) Run(Travel());
}

Routine OrvaneUIEffect::Travel() {
    Object().SetLocalPosition(curAnimStartPos);
    for (float time = 0; time < curAnimActiveTime;) {
        time += Clock::DeltaTime();
        const float p = time / curAnimActiveTime;
        const Vector3 done{curAnimX.Evaluate(p), curAnimY.Evaluate(p), curAnimZ.Evaluate(p)};
        Object().SetLocalPosition(curAnimStartPos + Scale(curAnimDestPos - curAnimStartPos, done));
        co_yield nullptr;
    }
    Call(OnCurAnimAction);
}

void OrvaneUIEffect::SetScaleAnimation() {
    if (scaleAnim && scaleAnimActiveTime > 0) Run(Pulse());
}

Routine OrvaneUIEffect::Pulse() {
    for (;; scaleSpeed = -scaleSpeed) {
        const Vector3 startScale = Object().LocalScale();
        for (float time = 0; time < scaleAnimActiveTime;) {
            time += Clock::DeltaTime();
            const float p = time / scaleAnimActiveTime;
            const Vector3 offset{scaleAnimX.Evaluate(p), scaleAnimY.Evaluate(p), scaleAnimZ.Evaluate(p)};
            Object().SetLocalScale(startScale + offset * scaleSpeed);
            co_yield nullptr;
        }
        if (!isScaleAnimLoop || scaleAnimActiveTime <= 0) break;
    }
}

void OrvaneUIEffect::SetFadeIn() {
    if (fadeIn) Run(Fade(true));
}

void OrvaneUIEffect::SetFadeOut() {
    if (fadeOut) Run(Fade(false));
}

Routine OrvaneUIEffect::Fade(bool in) {
    const float length = in ? fadeInActiveTime : fadeOutActiveTime;
    if (in) SetSpriteAlpha(length > 0 ? 0 : 1);
    else co_yield CoroutineManager::Wait(lifeTime - length);
    for (fadeCurrentTime = 0; fadeCurrentTime < length;) {
        fadeCurrentTime += Clock::DeltaTime();
        const float p = fadeCurrentTime / length;
        SetSpriteAlpha(in ? p : 1 - p);
        co_yield nullptr;
    }
    Call(in ? OnFadeInAction : OnFadeOutAction);
}

void OrvaneUIEffect::SetSpriteAlpha(float alpha) {
    for (const auto& each : Object().GetAllInChildren<Kit2dSprite>()) each->SetAlpha(Clamp01(alpha));
}

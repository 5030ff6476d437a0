#include "game/effects/components/DelayedAnimator.h"

#include "engine/Animator.h"
#include "engine/Clock.h"
#include "engine/Fields.h"

COMPONENT(DelayedAnimator);

void DelayedAnimator::NameFields(Fields& f) { f("delayTime", delayTime); }

Ref<Animator> DelayedAnimator::CachedAnimator() const { return Object().Get<Animator>(); }
float DelayedAnimator::GetLength() const { return CachedAnimator() ? CachedAnimator()->length : 0; }

void DelayedAnimator::OnWake() {
    if (const auto animator = CachedAnimator()) animator->SetEnabled(false);
}

void DelayedAnimator::Play(float speed, float delay) {
    const auto animator = CachedAnimator();
    if (speed <= 0 || !animator || delayTime <= 0) return;
    animator->speed = speed;
    const float late = std::max(delay, 0.f) - delayTime / speed;
    endTime = Clock::Time() - late;
    delayWaiting = late < 0;
    const bool over = late >= animator->length;
    animator->SetEnabled(!delayWaiting && !over);
    animator->Play(delayWaiting ? 0 : over ? 1 : late / animator->length);
    if (over) animator->speed = 0;
}

void DelayedAnimator::OnFrame() {
    if (!delayWaiting || Clock::Time() < endTime) return;
    delayWaiting = false;
    CachedAnimator()->SetEnabled(true);
}

Routine DelayedAnimator::DelayedAnimatorProc(float time, float playSpeed, bool isRealTime) {
    const auto animator = CachedAnimator();
    if (!animator) co_return;
    animator->SetEnabled(false);
    co_yield Yield{isRealTime ? RoutineWait::Until::RealSeconds : RoutineWait::Until::Seconds, time};
    animator->SetEnabled(true);
    animator->speed = playSpeed;
}

#include "ground/ui/widgets/effects/UIAnimations.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/effects/TimedStep.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(MovingAnimation);
COMPONENT(ScaleAnimation);
COMPONENT(AlphaValueAnimation);
COMPONENT(TimeTextAnimation);

// Chain of steps.

using Step = Ref<IUIAnimationComponent>;

static bool LeadsInACircle(const Step& step, std::vector<Step> before = {}) {
    if (!step) return false;
    if (std::ranges::count(before, step)) return true;
    before.push_back(step);
    return std::ranges::any_of(step->nextAnimations, [&](const Step& next) { return LeadsInACircle(next, before); });
}

static Routine PlayChain(Ref<Component> owner, Step step, IUIAnimationComponent::Listener listener) {
    if (step) co_yield step->GetAnimationProcess(listener);
    if (!step) co_return;
    for (const Step& next : step->nextAnimations)
        CoroutineManager::Instance()->AddCoroutine(owner, PlayChain(owner, next, listener), 0, false);
}

void UIAnimationSystem::StartAnimation(Ref<Component> owner, Step first, IUIAnimationComponent::Listener listener) {
    if (LeadsInACircle(first)) return PlatformLog::Error(first->Object().name + ": its animations lead in a circle");
    CoroutineManager::Instance()->AddCoroutine(owner, PlayChain(owner, first, listener));
}

// Steps.

Routine CurveAnimation::Run(std::function<void(float)> apply) {
    co_yield TimedStep(time, Clock::DeltaTime, [&](float t) { apply(animationCurve.Evaluate(t)); });
    apply(1);
}

Routine MovingAnimation::GetAnimationProcess(Listener) {
    const Vector3 from = start->LocalPosition(), to = dest->LocalPosition();
    co_yield Run([&](float ratio) { target->SetLocalPosition(LerpUnclamped(from, to, ratio)); });
}

Routine ScaleAnimation::GetAnimationProcess(Listener messageListener) {
    if (messageListener) messageListener->SendAnimationMessage(animationName, "Start");
    co_yield Run([&](float ratio) {
        for (const auto& each : targets) each->SetLocalScale(LerpUnclamped(start, dest, ratio));
    });
}

Routine AlphaValueAnimation::GetAnimationProcess(Listener) {
    return Run([this](float ratio) {
        const float alpha = LerpUnclamped(start, dest, ratio);
        for (const auto& each : targetSprites) each->SetAlpha(alpha);
        for (const auto& each : targetTexts) each->ForceAlpha(alpha);
    });
}

Routine TimeTextAnimation::GetAnimationProcess(Listener messageListener) {
    for (int left = FloorToInt(time + 0.0001f); left >= 0; left--) {
        target->SetText(Text::Replace(contents, "{0}", std::to_string(left)));
        co_yield CoroutineManager::Wait(1);
    }
    if (messageListener) messageListener->SendAnimationMessage(animationName, "Finished");
}

// Fields.

void IUIAnimationComponent::NameFields(Fields& f) {
    f("animationName", animationName);
    f("nextAnimations", nextAnimations);
    f("time", time);
}

void CurveAnimation::NameFields(Fields& f) {
    IUIAnimationComponent::NameFields(f);
    f("animationCurve", animationCurve);
}

void MovingAnimation::NameFields(Fields& f) {
    CurveAnimation::NameFields(f);
    f("target", target);
    f("start", start);
    f("dest", dest);
}

void ScaleAnimation::NameFields(Fields& f) {
    CurveAnimation::NameFields(f);
    f("targets", targets);
    f("start", start);
    f("dest", dest);
}

void AlphaValueAnimation::NameFields(Fields& f) {
    CurveAnimation::NameFields(f);
    f("targetSprites", targetSprites);
    f("targetTexts", targetTexts);
    f("start", start);
    f("dest", dest);
}

void TimeTextAnimation::NameFields(Fields& f) {
    IUIAnimationComponent::NameFields(f);
    f("target", target);
    f("contents", contents);
}

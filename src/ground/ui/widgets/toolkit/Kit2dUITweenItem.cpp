#include "ground/ui/widgets/toolkit/Kit2dUITweenItem.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Rects.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(Kit2dUITweenItem);

void Kit2dUITweenItem::NameFields(Fields& f) {
    f("onDownScale", onDownScale);
    f("tweenDuration", tweenDuration);
    f("canButtonBeHeldDown", canButtonBeHeldDown);
    f("useOnReleaseInsteadOfOnUp", useOnReleaseInsteadOfOnUp);
}

void Kit2dUITweenItem::OnWake() {
    onUpScale = Object().LocalScale();
    m_coll = Object().Get<BoxCollider>();
    SetupStartingSize();
}

void Kit2dUITweenItem::SetupStartingSize() {
    if (!m_coll) return;
    m_vStartingSize = m_coll->size;
    m_vStartingCenter = m_coll->center;
}

Vector3 Kit2dUITweenItem::RestScale() const { return atRest ? Object().LocalScale() : onUpScale; }

Rect Kit2dUITweenItem::RestArea() const {
    if (!atRest) return RectAround(m_vStartingCenter.XY(), m_vStartingSize.XY());
    const Ref<BoxCollider> box = Object().Get<BoxCollider>();
    return RectAround(box->center.XY(), box->size.XY());
}

void Kit2dUITweenItem::OnEnable() {
    uiItem = Object().Get<Kit2dUIItem>();
    if (!uiItem) return;
    uiItem->OnDown.Add(this, &Kit2dUITweenItem::ButtonDown);
    if (canButtonBeHeldDown)
        (useOnReleaseInsteadOfOnUp ? uiItem->OnRelease : uiItem->OnUp).Add(this, &Kit2dUITweenItem::ButtonUp);
}

void Kit2dUITweenItem::OnDisable() {
    if (uiItem)
        for (Signal<>* each : {&uiItem->OnDown, &uiItem->OnUp, &uiItem->OnRelease}) each->RemoveOwner(this);
    if (std::exchange(internalTweenInProgress, false))
        if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
    if (!std::exchange(atRest, true)) SetScale(onUpScale);
}

void Kit2dUITweenItem::ButtonDown() {
    if (std::exchange(atRest, false)) { // a layout may have changed scale and touch area since OnWake
        onUpScale = Object().LocalScale();
        SetupStartingSize();
    }
    SetScale(onUpScale);
    TweenTo(Scale(onUpScale, onDownScale));
}

void Kit2dUITweenItem::ButtonUp() {
    if (!atRest) TweenTo(onUpScale);
}

void Kit2dUITweenItem::TweenTo(Vector3 target) {
    tweenStartingScale = Object().LocalScale();
    tweenTargetScale = target;
    if (tweenDuration <= 0) {
        if (!canButtonBeHeldDown) target = onUpScale;
        Object().SetLocalScale(target);
        atRest = target == onUpScale;
    } else if (!std::exchange(internalTweenInProgress, true))
        CoroutineManager::Instance()->AddCoroutine(this, ScaleTween());
}

void Kit2dUITweenItem::SetScale(Vector3 scale) {
    Object().SetLocalScale(scale);
    if (!m_coll) return;
    const auto over = [](float rest, float now) { return now == 0 ? 1 : rest / now; };
    const Vector3 ratio{over(onUpScale.x, scale.x), over(onUpScale.y, scale.y), over(onUpScale.z, scale.z)};
    m_coll->size = Scale(ratio, m_vStartingSize);
    m_coll->center = Scale(ratio, m_vStartingCenter);
}

Routine Kit2dUITweenItem::ScaleTween() {
    for (float elapsed = 0; elapsed < tweenDuration; elapsed += Clock::UnscaledDeltaTime()) {
        SetScale(tweenStartingScale + (tweenTargetScale - tweenStartingScale) * (elapsed / tweenDuration));
        co_yield nullptr;
    }
    SetScale(tweenTargetScale);
    internalTweenInProgress = false;
    atRest = tweenTargetScale == onUpScale;
    if (!canButtonBeHeldDown) ButtonUp();
}

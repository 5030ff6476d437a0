#include "game/character/player/controls/HighlightedView.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"

static void Show(const Ref<SceneObject>& effect, bool on) {
    if (effect) effect->SetActive(on);
}

void HighlightedView::ShowHighlightEffect() {
    TurnOffHighlighting();
    fullEffectCoroutine = CoroutineManager::Instance()->AddCoroutine(this, EffectCoroutine());
    OnFullHighlight();
}

Routine HighlightedView::EffectCoroutine() {
    Show(StartHighlightEffect, true);
    co_yield CoroutineManager::Wait(effectDelay);
    ShowLastingEffect();
}

void HighlightedView::ShowOnlyMaintainHighlightEffect() {
    TurnOffHighlighting();
    ShowLastingEffect();
}

void HighlightedView::ShowLastingEffect() {
    const bool japan = Project::ContainProjectType(ProjectType::Halden_Japan);
    Show(japan ? MaintainHighlightEffectJpn : MaintainHighlightEffect, true);
}

void HighlightedView::TurnOffHighlighting() {
    if (const auto routines = fullEffectCoroutine ? CoroutineManager::Instance() : nullptr)
        routines->RemoveCoroutine(this, std::exchange(fullEffectCoroutine, {}));
    for (const auto& effect : {StartHighlightEffect, MaintainHighlightEffect, MaintainHighlightEffectJpn})
        Show(effect, false);
}

void HighlightedView::NameFields(Fields& f) {
    f("StartHighlightEffect", StartHighlightEffect);
    f("MaintainHighlightEffect", MaintainHighlightEffect);
    f("MaintainHighlightEffectJpn", MaintainHighlightEffectJpn);
    f("effectDelay", effectDelay);
}

void HighlightState::ShowHighlightOn(Ref<HighlightedView> view) {
    highlighted = view;
    if (view) showHighlighting ? view->ShowOnlyMaintainHighlightEffect() : view->TurnOffHighlighting();
}

void HighlightState::Set(bool isOn, void (HighlightedView::*show)()) {
    if (std::exchange(showHighlighting, isOn) == isOn || !highlighted) return;
    isOn ? (*highlighted.*show)() : highlighted->TurnOffHighlighting();
}

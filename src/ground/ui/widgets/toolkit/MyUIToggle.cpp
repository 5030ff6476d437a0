/*
 * Carries the state of a switch over to its blending models, at once or over blendingTime. In
 * SetValueWithBlending, isOn changes first, then onBeforeToggleStart fires and the models move;
 * onAfterToggleFinish and the callback follow once the last model has ended.
 * curListeningModelCount holds how many ends are still awaited, which is also what IsToggling goes
 * by.
 */
#include "ground/ui/widgets/toolkit/MyUIToggle.h"

#include "engine/Fields.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"

COMPONENT(MyUIToggle);

void MyUIToggle::NameFields(Fields& f) {
    f("mode", mode);
    f("blendingModels", blendingModels);
    f("blendingTime", blendingTime);
    f("isOn", isOn);
    f.Event("onBeforeToggleStart", onBeforeToggleStart);
    f.Event("onAfterToggleFinish", onAfterToggleFinish);
    f.Action("SwitchToggleValue", &MyUIToggle::SwitchToggleValue);
}

void MyUIToggle::SetIsOn(bool value) {
    if (value != isOn) SetValueWithBlending(value);
}

void MyUIToggle::SwitchToggleValue() {
    // The second half of a double tap is ignored, as it would undo what the first half did.
    if (!DoubleTap::IsSecondHalf()) SetValueWithBlending(!isOn);
}

// Fires only onAfterToggleFinish, not onBeforeToggleStart.
void MyUIToggle::SetValueWithoutBlending(bool value) {
    isOn = value;
    Jump();
    onAfterToggleFinish(this);
}

void MyUIToggle::SetValueWithBlending(bool value, Done callback) {
    isOn = value;
    onBeforeToggleStart(this);
    instantBlendingFinishCallback = std::move(callback);
    if (mode != ToggleMode::Blending || blendingTime == 0) {
        Jump();
        return Finished();
    }

    const auto oneLess = Bound(this, [this](Ref<MyUIBlendingModel>) {
        if (--curListeningModelCount == 0) Finished();
    });
    // Counts this call as well, so that models that finish immediately don't report the end too early.
    curListeningModelCount = 1;
    // With two models the count goes from 1 to 3, and the call after the loop takes it to 2, one
    // for each model. Without models that call takes it from 1 to 0 and finishes at once.
    for (const auto& model : blendingModels) {
        if (!model) continue;
        curListeningModelCount++;
        // A model in mid-blend gets only its new target. One at rest also gets its starting point,
        // the opposite of the new value.
        if (model->IsBlending()) model->StartBlendingFromNow(isOn, blendingTime, oneLess);
        else model->StartBlending(!isOn, isOn, blendingTime, oneLess);
    }
    oneLess(nullptr);
}

void MyUIToggle::Refresh() {
    if (std::ranges::none_of(blendingModels, [](const auto& model) { return model && model->IsBlending(); })) Jump();
}

void MyUIToggle::Jump() {
    curListeningModelCount = 0; // stopped models don't report their end
    for (const auto& model : blendingModels)
        if (model) model->InitAsInspected(isOn);
}

void MyUIToggle::Finished() {
    // Emptied before the calls below, so that a listener can start the next toggle with a callback
    // of its own without losing it here.
    const Done callback = std::exchange(instantBlendingFinishCallback, nullptr);
    onAfterToggleFinish(this);
    if (callback) callback(this);
}

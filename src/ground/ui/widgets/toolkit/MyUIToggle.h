#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "ground/core/NamedEnum.h"

class MyUIBlendingModel;

/// Switches its blending models between point 0 (off) and point 1 (on).
class MyUIToggle : public Component {
public:
    NAMED_MEMBER_ENUM(ToggleMode, int, Normal, Blending)
    using Done = std::function<void(Ref<MyUIToggle>)>;

    ToggleMode mode = ToggleMode::Normal; // Normal: without a transition
    std::vector<Ref<MyUIBlendingModel>> blendingModels;
    float blendingTime = 0;
    Signal<Ref<MyUIToggle>> onBeforeToggleStart, onAfterToggleFinish;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool value); // with a transition, if the value changes
    bool IsToggling() const { return curListeningModelCount > 0; }

    void Init() { SetValueWithoutBlending(isOn); }
    void SwitchToggleValue(); // like a touch
    void SetValueWithoutBlending(bool value);
    void SetValueWithBlending(bool value, Done callback = {});
    void Refresh(); // makes the models send their values again, unless one is blending

    void NameFields(Fields& f) override;

private:
    void Jump();
    void Finished();
    bool isOn = false;
    Done instantBlendingFinishCallback;
    int curListeningModelCount = 0;
};

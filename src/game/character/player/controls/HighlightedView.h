#pragma once
#include "engine/Component.h"

/// A control that can be highlighted: first with a flash, then with a lasting effect.
class HighlightedView : public Component {
public:
    void ShowHighlightEffect();
    void ShowOnlyMaintainHighlightEffect();
    void TurnOffHighlighting();

    void NameFields(Fields& f) override;

protected:
    virtual void OnFullHighlight() {}

    Ref<SceneObject> StartHighlightEffect, MaintainHighlightEffect, MaintainHighlightEffectJpn;
    float effectDelay = 0.5f; // seconds between the flash and the lasting effect

private:
    Routine EffectCoroutine();
    void ShowLastingEffect();

    Routine fullEffectCoroutine;
};

/// Whether a control is highlighted. This object exists longer than the views that show the control.
class HighlightState {
public:
    void ShowHighlightEffect(bool isOn) { Set(isOn, &HighlightedView::ShowHighlightEffect); }
    void ShowOnlyMaintainHighlightEffect(bool isOn) { Set(isOn, &HighlightedView::ShowOnlyMaintainHighlightEffect); }
    void TurnOffHighlighting() { ShowHighlightEffect(false); }

protected:
    /// A new view immediately shows the lasting effect. Null removes the old view.
    void ShowHighlightOn(Ref<HighlightedView> view);

    bool showHighlighting = false;

private:
    void Set(bool isOn, void (HighlightedView::*show)());

    Ref<HighlightedView> highlighted;
};

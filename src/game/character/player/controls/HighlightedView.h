#pragma once
#include "engine/Component.h"

/// A control that can draw the eye: a flash first, then an effect that lasts.
class HighlightedView : public Component {
public:
    void ShowHighlightEffect();
    void ShowOnlyMaintainHighlightEffect();
    void TurnOffHighlighting();

    void NameFields(Fields& f) override;

protected:
    virtual void OnFullHighlight() {}

    Ref<SceneObject> StartHighlightEffect, MaintainHighlightEffect, MaintainHighlightEffectJpn;
    float effectDelay = 0.5f; // from the first to the lasting one

private:
    Routine EffectCoroutine();
    void ShowLastingEffect();

    Routine fullEffectCoroutine;
};

/// The wish for a highlight, which outlives the views that show it.
class HighlightState {
public:
    void ShowHighlightEffect(bool isOn) { Set(isOn, &HighlightedView::ShowHighlightEffect); }
    void ShowOnlyMaintainHighlightEffect(bool isOn) { Set(isOn, &HighlightedView::ShowOnlyMaintainHighlightEffect); }
    void TurnOffHighlighting() { ShowHighlightEffect(false); }

protected:
    /// A new view shows the lasting effect at once; none forgets the old one.
    void ShowHighlightOn(Ref<HighlightedView> view);

    bool showHighlighting = false;

private:
    void Set(bool isOn, void (HighlightedView::*show)());

    Ref<HighlightedView> highlighted;
};

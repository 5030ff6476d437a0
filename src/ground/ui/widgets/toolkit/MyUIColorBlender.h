#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

/// Converts a progress from 0 to 1 to a colour between two colours.
class MyUIColorBlender : public Component {
public:
    Color from, to;
    AnimationCurve lerpModel; // linear if it has no keys
    Signal<Color> colorBlendingEvent;

    void Blend(float f);
    void SetFrom(Color value) { from = value; }
    void SetTo(Color value) { to = value; }
    Color CurBlendingResult() const { return curBlendingResult; }
    void NameFields(Fields& f) override;

private:
    Color curBlendingResult{0, 0, 0, 0};
};

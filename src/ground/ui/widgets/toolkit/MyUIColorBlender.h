#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

/// Turns a progress from 0 to 1 into a colour between two.
class MyUIColorBlender : public Component {
public:
    Color from, to;
    AnimationCurve lerpModel; // without keys the progress counts as it is
    Signal<Color> colorBlendingEvent;

    void Blend(float f);
    void SetFrom(Color value) { from = value; }
    void SetTo(Color value) { to = value; }
    Color CurBlendingResult() const { return curBlendingResult; }
    void NameFields(Fields& f) override;

private:
    Color curBlendingResult{0, 0, 0, 0};
};

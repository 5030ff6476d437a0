#pragma once
#include "ground/ui/framework/layout/MyUIVector3Blender.h"
#include "ground/ui/framework/layout/RectPos.h"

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

/// Blends between two anchor points of the field's display, whatever the screen does.
class MyUIAnchorPosBlender : public MyUIVector3Blender {
public:
    RectPos fromAnchor = RectPos::TopLeft, toAnchor = RectPos::TopLeft;
    Vector2 fromOffset, toOffset;

    void UpdatePos();
    void NameFields(Fields& f) override;
    void OnStart() override;
};

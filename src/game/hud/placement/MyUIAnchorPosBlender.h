#pragma once
#include "ground/ui/framework/layout/MyUIVector3Blender.h"
#include "ground/ui/framework/layout/RectPos.h"

/// Blends between two anchor points of the HUD, even if the screen changes.
class MyUIAnchorPosBlender : public MyUIVector3Blender {
public:
    RectPos fromAnchor = RectPos::TopLeft, toAnchor = RectPos::TopLeft;
    Vector2 fromOffset, toOffset;

    void UpdatePos();
    void NameFields(Fields& f) override;
    void OnStart() override;
};

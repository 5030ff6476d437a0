#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"

/// Keeps its object at one of the nine anchor points of the HUD, even if the screen changes.
class MovePosToAnchor : public Component {
public:
    RectPos anchor = RectPos::TopLeft;
    bool saveZPos = true; // if false, offset.z is the depth
    Vector3 offset;

    void UpdatePos();
    void NameFields(Fields& f) override;
    void OnStart() override;
};

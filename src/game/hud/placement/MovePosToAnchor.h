#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"

/// Keeps its object at one of the nine anchor points of the field's display, whatever the screen does.
class MovePosToAnchor : public Component {
public:
    RectPos anchor = RectPos::TopLeft;
    bool saveZPos = true; // else its depth is the offset's
    Vector3 offset;

    void UpdatePos();
    void NameFields(Fields& f) override;
    void OnStart() override;
};

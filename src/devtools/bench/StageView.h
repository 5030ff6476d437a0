#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Points the main camera at a tool on the empty stage.
class StageView : public Component {
public:
    float height = 2.4f;         // visible height in world units
    Vector2 middle{-0.4f, 0.9f}; // if the tool is at the origin, this shows it next to the panel
    bool fromBehind = false;     // for models that look along +z
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

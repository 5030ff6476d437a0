#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Points the main camera at a tool on an empty stage.
class StageView : public Component {
public:
    float height = 2.4f;         // that it shows, in world units
    Vector2 middle{-0.4f, 0.9f}; // beside the panel, if the tool is at the origin
    bool fromBehind = false;     // so that who looks along +z faces the viewer
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

#pragma once
#include "engine/Component.h"

/// On a bone that no clip moves: turns a figure that stands in profile a little to the viewer, so that its face shows.
class ThreeQuarterView : public Component {
public:
    float degrees = 35;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    float turned = 0;
};

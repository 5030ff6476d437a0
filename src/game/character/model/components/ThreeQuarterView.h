#pragma once
#include "engine/Component.h"

/// For a bone that no clip moves: turns a character seen from the side slightly towards the viewer, to show the face.
class ThreeQuarterView : public Component {
public:
    float degrees = 35;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    float turned = 0;
};

#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <cmath>

/// Where its object stands on an upright screen, and how much larger it is there. On a lying one it stands where the
/// template has it.
class UprightPlace : public Component {
public:
    Vector2 at{NAN, NAN}; // unless it is said, the place stays
    float up = 0;         // from there, in heights of the screen: 0.5 leads to its upper edge
    float scale = 1;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    Vector2 lying;
    float height = 0; // of the upright screen that it is placed on; 0 is a lying one
};

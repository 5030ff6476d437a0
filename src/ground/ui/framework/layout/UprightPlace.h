#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <cmath>

/// Where its object stands on an upright screen, and how much larger it is there. On a lying one it stands where the
/// template has it.
class UprightPlace : public Component {
public:
    Vector2 at{NAN, NAN}; // unless it is said, the place stays
    float scale = 1;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    Vector2 lying;
    bool isUpright = false;
};

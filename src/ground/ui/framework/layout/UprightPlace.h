#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <cmath>

/// Sets the position and an additional scale of its object in portrait. In landscape, the object is where the template
/// places it.
class UprightPlace : public Component {
public:
    Vector2 at{NAN, NAN}; // NAN: keeps the template's position
    float up = 0;         // how far the object is moved up from `at`, in screen heights: 0.5 reaches the upper edge
    float scale = 1;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    Vector2 lying;
    float height = 0; // screen height for which the object was placed in portrait; 0 in landscape
};

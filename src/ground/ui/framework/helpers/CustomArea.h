#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Marks a box, as the tutorial's highlights need one.
class CustomArea : public Component {
public:
    Vector3 center, size{1, 1, 1};

    Bounds bound() const { return {center, size * 0.5f}; }
    void Reshape(Vector3 dCenter, Vector3 dSize);
    void Fit(); // around all that its object and those below draw
    void NameFields(Fields& f) override;
};

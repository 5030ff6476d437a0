#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Marks a box-shaped area, for example for highlights in the tutorial.
class CustomArea : public Component {
public:
    Vector3 center, size{1, 1, 1};

    Bounds bound() const { return {center, size * 0.5f}; }
    void Reshape(Vector3 dCenter, Vector3 dSize);
    void Fit(); // encloses everything that its object and the objects below draw
    void NameFields(Fields& f) override;
};

#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// A box about its object's place that touches and bodies meet.
class BoxCollider : public Component {
public:
    Vector3 center, size{1, 1, 1};
    void NameFields(Fields& f) override;
};

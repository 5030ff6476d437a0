#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <optional>
#include <vector>

/// A box around its object that can be tapped. It is also the shape of the object's Rigidbody.
class BoxCollider : public Component {
public:
    Vector3 center, size{1, 1, 1};

    /// All active and enabled colliders, in no particular order.
    static const std::vector<BoxCollider*>& All();
    /// The outline in world space, seen along z.
    Rect WorldRect() const;
    /// If the box covers this point of the world and isn't clipped there, the z of its centre.
    std::optional<float> DepthAt(Vector2 point) const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    size_t place = 0;
};

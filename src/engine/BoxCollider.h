#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <optional>
#include <vector>

/// A box about its object's place that touches and bodies meet.
class BoxCollider : public Component {
public:
    Vector3 center, size{1, 1, 1};

    /// Those that are active and enabled, in no order.
    static const std::vector<BoxCollider*>& All();
    /// Seen along z, in the world.
    Rect WorldRect() const;
    /// The z of its middle, if it covers this point of the world and isn't clipped there.
    std::optional<float> DepthAt(Vector2 point) const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    size_t place = 0;
};

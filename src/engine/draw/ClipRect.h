#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Its object and everything below that object show only inside this upright rectangle, and inside every ClipRect above
/// it.
///     "ClipRect": {"size": [300, 200], "center": [0, -100]}
class ClipRect : public Component {
public:
    Vector2 center, size; // in its object's space, in world units

    /// This rectangle in the world, ignoring the ClipRects above it.
    Rect WorldRect() const;
    /// The nearest enabled ClipRect on this object or above it; null if there is none.
    static const ClipRect* Of(const SceneObject& object);
    /// The part of this rectangle, in the world, that is also inside every ClipRect above it.
    Rect VisibleRect() const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
};

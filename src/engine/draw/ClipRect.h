#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// What is drawn by its object and all below it shows only inside this upright rectangle, and inside those above it.
///     "ClipRect": {"size": [300, 200], "center": [0, -100]}
class ClipRect : public Component {
public:
    Vector2 center, size; // in its object's space, in world units

    /// In the world, without regard to those above it.
    Rect WorldRect() const;
    /// The nearest one that is switched on, on this object or above it; null if there is none.
    static const ClipRect* Of(const SceneObject& object);
    /// In the world: what is left of it inside those above it.
    Rect VisibleRect() const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
};

#pragma once
#include "engine/draw/MeshRenderer.h"

/// A rectangle that cuts a hole into everything of the house that is drawn after it, for a window or a hatch.
///     "HouseHole": {"size": [1.28, 0.96]}
class HouseHole : public MeshRenderer {
public:
    Vector2 size; // in world units, centred on the object
    /// Only parts drawn with this shader get holes.
    static constexpr const char* HoledShader = "Orvane/Stencil/Sprite";

    void Fit(Vector2 newSize);
    void NameFields(Fields& f) override;
    void OnWake() override { Fit(size); }
};

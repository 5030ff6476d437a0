#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// A part of a texture, drawn in a tint.
class Sprite : public Component {
public:
    ::Color Color() const { return color; }
    void SetColor(::Color tint) { color = tint; }

private:
    ::Color color;
};

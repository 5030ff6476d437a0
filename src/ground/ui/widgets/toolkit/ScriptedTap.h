#pragma once
#include "engine/Vector.h"

#include <optional>
#include <string>

/// A simulated tap for running without a display, on the button with this caption or name. "name=text" also types the
/// text.
class ScriptedTap {
public:
    explicit ScriptedTap(const std::string& script);
    /// Call this once per frame until it returns true. It waits until the button can be touched and has stopped moving.
    bool Step();

private:
    std::optional<Vector2> Aim() const;

    std::string button, text;
    std::optional<Vector2> pixel;
    int frames = 0; // since the button stopped moving
};

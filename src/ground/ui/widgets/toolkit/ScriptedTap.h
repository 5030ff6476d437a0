#pragma once
#include "engine/Vector.h"

#include <optional>
#include <string>

/// One tap of a run without a display, on the button with that caption or name. "name=text" also types into it.
class ScriptedTap {
public:
    explicit ScriptedTap(const std::string& script);
    /// Once a frame, until it gives true. It waits until the button can be touched and stands still.
    bool Step();

private:
    std::optional<Vector2> Aim() const;

    std::string button, text;
    std::optional<Vector2> pixel;
    int frames = 0; // since the button came to rest
};

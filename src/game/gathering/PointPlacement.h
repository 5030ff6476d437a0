#pragma once
#include "engine/Vector.h"

#include <functional>
#include <optional>
#include <vector>

class ATRGrid;
enum class TILEATR : int;

/// Finds a free place on the ground, away from portals, ropes and ladders.
struct PointPlacement {
    const ATRGrid& tiles;
    std::vector<Vector2> portals;           // in world units
    std::function<float(float x)> groundAt; // the ground's y at that x, in world units

    /// Returns a point above the ground: at x or to its left if possible, otherwise to the right, otherwise at x.
    Vector2 Near(float x) const;

private:
    std::optional<Vector2> Search(float x, int direction) const;
    TILEATR TileAt(Vector2 at, int columns = 0, int rows = 0) const; // None outside the map
};

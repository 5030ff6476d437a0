#pragma once
#include "engine/Vector.h"

#include <functional>
#include <optional>
#include <vector>

class ATRGrid;
enum class TILEATR : int;

/// Finds a place on the ground that is free to stand at, beside portals, ropes and ladders.
struct PointPlacement {
    const ATRGrid& tiles;
    std::vector<Vector2> portals;           // in the world
    std::function<float(float x)> groundAt; // the world y

    /// Above the ground near x: to its left if it can be, else to its right, else at x itself.
    Vector2 Near(float x) const;

private:
    std::optional<Vector2> Search(float x, int direction) const;
    TILEATR TileAt(Vector2 at, int columns = 0, int rows = 0) const; // None outside
};

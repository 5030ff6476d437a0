#pragma once
#include "engine/Vector.h"

#include <vector>

/// The part of the screen that nothing opaque hides, found from the front to the back: what lies farther back needs to be
/// drawn only there. Rectangles are whole pixels.
class Uncovered {
public:
    explicit Uncovered(const Rect& screen) : rest(screen) {}

    void Cover(const Rect& hidden);
    const Rect& Rest() const { return rest; }

private:
    Rect rest;
    std::vector<Rect> covers; // joined where they make a larger rectangle
};

#pragma once
#include "engine/Vector.h"

#include <array>

/// The part of the screen that nothing opaque hides, found from the front to the back: what lies farther back needs to be
/// drawn only there. Rectangles are whole pixels.
class Uncovered {
public:
    explicit Uncovered(const Rect& screen) : rest(screen) {}

    void Cover(const Rect& hidden);
    const Rect& Rest() const { return rest; }

private:
    Rect rest;
    std::array<Rect, 48> covers; // joined where they make a larger rectangle; more than these are of no use
    size_t count = 0;
};

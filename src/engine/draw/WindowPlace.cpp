/*
 * Fits a window into a room with a single scale factor, then clamps its corner.
 */
#include "engine/draw/WindowPlace.h"

#include <algorithm>
#include <cmath>

WindowPlace WindowPlace::Within(const WindowPlace& room) const {
    // For 1600x1200 in a room of 1200x1200 this is 0.75, which gives 1200x900. Width and height
    // must not be 0.
    const double scale = std::min({1.0, double(room.width) / width, double(room.height) / height});
    WindowPlace place{0, 0, static_cast<int>(std::lround(width * scale)),
                      static_cast<int>(std::lround(height * scale))};
    // Needs the reduced size: with a window larger than the room, the upper limit would lie below
    // the lower one.
    place.x = std::clamp(x, room.x, room.x + room.width - place.width);
    place.y = std::clamp(y, room.y, room.y + room.height - place.height);
    return place;
}

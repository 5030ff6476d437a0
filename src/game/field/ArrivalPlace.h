#pragma once
#include "ground/net/wire/RecordReader.h"

#include <algorithm>

/// Returns the first of these places (in pixels from the left) with enough room next to the players in `contents`, or
/// the one with the most room, as two players on one spot would look like one.
inline int FreePlace(const GSObject& contents, const std::vector<int>& places, int y) {
    // fall: how far below the place the players there may be, as the place is above the ground
    constexpr float enough = 20, fall = 100;
    const auto others = RecordReader("room", contents).Objects("2");
    return std::ranges::max(places, {}, [&](int place) {
        float room = enough;
        for (const auto& each : others) {
            const RecordReader other("another player", *each);
            if (std::abs(other.Get<float>("y") - static_cast<float>(y)) < fall)
                room = std::min(room, std::abs(other.Get<float>("x") - static_cast<float>(place)));
        }
        return room;
    });
}

/// The place where a player arrives at a door. There must be ground on both sides. The server sends it, except for
/// houses, where the client calculates it in the same way.
inline int ArrivalPlace(const GSObject& contents, int x, int y) {
    return FreePlace(contents, {x, x + 40, x - 40, x + 20, x - 20, x + 30, x - 30, x + 10, x - 10}, y);
}

#pragma once
#include "ground/net/wire/RecordReader.h"

#include <algorithm>

/// The first of these places, from the left in pixels, that leaves a newcomer enough room beside whoever is in a room
/// with those contents, or the most that there is: two on one spot would look like one.
inline int FreePlace(const GSObject& contents, const std::vector<int>& places, int y) {
    constexpr float enough = 20, fall = 100; // the places lie above the ground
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

/// Where one arrives at a door's point. There must be ground on both sides. The server names the place in its answer;
/// of a house it can't, and the client reckons it alike.
inline int ArrivalPlace(const GSObject& contents, int x, int y) {
    return FreePlace(contents, {x, x + 40, x - 40, x + 20, x - 20, x + 30, x - 30, x + 10, x - 10}, y);
}

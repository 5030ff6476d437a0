#pragma once
#include "ground/net/wire/RecordReader.h"

#include <algorithm>

/// Where one arrives at a door's point in a room with those contents, from the left in pixels: beside whoever stands
/// there, or the two would look like one. So there must be ground on both sides. The server names the place in its
/// answer; of a house it can't, and the client reckons it alike.
inline int ArrivalPlace(const GSObject& contents, int x, int y) {
    constexpr int apart = 40, places = 3, fall = 100; // the point lies above the ground
    const auto others = RecordReader("room", contents).Objects("2");
    const auto isTaken = [&](int place) {
        return std::ranges::any_of(others, [&](const auto& each) {
            const RecordReader other("another player", *each);
            return std::abs(other.Get<float>("x") - static_cast<float>(place)) < apart / 2 &&
                   std::abs(other.Get<float>("y") - static_cast<float>(y)) < fall;
        });
    };
    for (int i = 0; i < places; i++) {
        const int aside = (i + 1) / 2 * apart, place = i % 2 ? x + aside : x - aside;
        if (!isTaken(place)) return place;
    }
    return x;
}

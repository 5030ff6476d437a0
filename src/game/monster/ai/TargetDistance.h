#pragma once

#include "engine/Vector.h"
#include "ground/net/wire/MovementPacket.h"

/// The distance from a monster to a point, as last measured.
struct TargetDistance {
    static constexpr float MIN_DISTANCE = 0.1f; // a point nearer than this counts as having no direction

    bool isNull = true;
    float SqrD = 99999; // squared; vertical distance counts double
    float dX = 0, adX = 0, dY = 0, adY = 0;
    Vector2 myPos, targetPos;

    void updateInfo(Vector2 from, Vector2 to) {
        const auto [x, y] = from - to;
        *this = {false, x * x + 2 * y * y, x, std::fabs(x), y, std::fabs(y), from, to};
    }
    void reset() { *this = {}; }

    HORIZONTALINPUT horzDir() const {
        return adX <= MIN_DISTANCE ? HORIZONTALINPUT::NONE : dX > 0 ? HORIZONTALINPUT::LEFT : HORIZONTALINPUT::RIGHT;
    }
    VERTICALINPUT vertDir() const {
        return adY <= 2 * MIN_DISTANCE ? VERTICALINPUT::NONE : dY > 0 ? VERTICALINPUT::DOWN : VERTICALINPUT::UP;
    }
};

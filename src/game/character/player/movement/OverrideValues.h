#pragma once
#include "engine/Signal.h"

enum class MovementOverrideType : int { Constant = 0, Acceleration = 1 }; // the second slows down evenly to a stop

/// The move of a skill: a sideways speed for a time, and one push up or down, in place of the character's own.
class OverrideValues {
public:
    bool toggle = false; // one is under way
    Signal<bool> KnockbackStateChange;

    /// Times and speeds are in hundredths, `speedX` of an acceleration in tenths. Without a duration it only ends what
    /// runs.
    void InvokeOverride(MovementOverrideType type, float duration, float speedX, float speedY, float delay,
                        int facingDirection);
    void EndOverride();
    float GetSpeedX(); // ends it once its time is over
    float GetSpeedY(); // only the first answer after the delay isn't 0

private:
    MovementOverrideType type = MovementOverrideType::Constant;
    bool setY = false;
    double startTime = 0, endTime = 0;
    float speedX = 0, speedY = 0;
};

#pragma once
#include "engine/Signal.h"

enum class MovementOverrideType : int { Constant = 0, Acceleration = 1 }; // Acceleration slows down evenly to a stop

/// The movement during a skill, which replaces the normal one: a horizontal speed for some time, and one push up or
/// down.
class OverrideValues {
public:
    bool toggle = false; // whether it is active
    Signal<bool> KnockbackStateChange;

    /// Times and speeds are in hundredths; for Acceleration, `speedX` is in tenths. A duration of 0 only ends the
    /// active movement.
    void InvokeOverride(MovementOverrideType type, float duration, float speedX, float speedY, float delay,
                        int facingDirection);
    void EndOverride();
    float GetSpeedX(); // also ends the movement when its time is over
    float GetSpeedY(); // non-zero only once, after the delay

private:
    MovementOverrideType type = MovementOverrideType::Constant;
    bool setY = false;
    double startTime = 0, endTime = 0;
    float speedX = 0, speedY = 0;
};

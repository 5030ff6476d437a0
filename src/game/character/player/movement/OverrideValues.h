#pragma once
#include "engine/Signal.h"

// Constant: at the same speed; Acceleration: slows down evenly until it stops
enum class MovementOverrideType : int { Constant = 0, Acceleration = 1 };

/// The movement during a skill, which replaces the normal one: a horizontal speed for some time, and one push up or
/// down.
class OverrideValues {
public:
    bool toggle = false; // whether a skill is moving the character
    Signal<bool> KnockbackStateChange;

    /// Times and speeds are in hundredths; for Acceleration, `speedX` is in tenths. A duration of 0 only ends the
    /// active movement.
    void InvokeOverride(MovementOverrideType type, float duration, float speedX, float speedY, float delay,
                        int facingDirection);
    void EndOverride();
    float GetSpeedX(); // also ends the movement when its time is over
    float GetSpeedY(); // returns a value other than 0 only once, after the delay

private:
    MovementOverrideType type = MovementOverrideType::Constant;
    bool setY = false;
    double startTime = 0, endTime = 0;
    float speedX = 0, speedY = 0;
};

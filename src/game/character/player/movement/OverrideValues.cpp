#include "game/character/player/movement/OverrideValues.h"

#include "engine/Clock.h"

void OverrideValues::InvokeOverride(MovementOverrideType newType, float duration, float x, float y, float delay,
                                    int facingDirection) {
    if (duration <= 0) return EndOverride();
    type = newType;
    speedX = (type == MovementOverrideType::Constant ? 0.01f : 0.1f) * static_cast<float>(facingDirection) * x;
    speedY = y * 0.01f;
    startTime = Clock::Time() + delay * 0.01f;
    endTime = startTime + duration * 0.01f;
    toggle = setY = true;
    KnockbackStateChange(true);
}

void OverrideValues::EndOverride() {
    toggle = false;
    KnockbackStateChange(false);
}

float OverrideValues::GetSpeedX() {
    const double now = Clock::Time();
    if (now <= startTime) return 0;
    if (now >= endTime) EndOverride();
    return type == MovementOverrideType::Constant ? speedX : std::max(endTime - now, 0.) * speedX;
}

float OverrideValues::GetSpeedY() {
    if (!setY || Clock::Time() <= startTime) return 0;
    setY = false;
    return speedY;
}

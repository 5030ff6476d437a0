#pragma once
#include "engine/Clock.h"
#include "ground/core/PerHero.h"

/// After a reconnect, a button over the field leads back to the place where the connection was lost. Windows shown on
/// entering wait until the player has tapped it, but only for a limited time, as the player may not want to return.
namespace WayBack {

inline constexpr float Patience = 60; // seconds
inline PerHero<double> waitsUntil;

inline void Begin() { waitsUntil = Clock::Time() + Patience; }
inline void End() { waitsUntil = 0; }
inline bool Waits() { return Clock::Time() < waitsUntil; }

} // namespace WayBack

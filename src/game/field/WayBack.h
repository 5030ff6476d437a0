#pragma once
#include "engine/Clock.h"
#include "ground/core/PerHero.h"

/// A button over the field leads back to where the player has lost the connection. What would greet him in the field
/// waits until he has touched it, but not for ever: he may not want to go.
namespace WayBack {

inline constexpr float Patience = 60; // seconds
inline PerHero<double> waitsUntil;

inline void Begin() { waitsUntil = Clock::Time() + Patience; }
inline void End() { waitsUntil = 0; }
inline bool Waits() { return Clock::Time() < waitsUntil; }

} // namespace WayBack

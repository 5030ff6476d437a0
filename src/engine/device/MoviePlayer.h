#pragma once
#include "engine/PerRun.h"
#include "engine/Vector.h"

#include <functional>
#include <string>

/// The system's player: it fills the screen, cropping the movie, and returns at its end or at a touch. The platform's
/// layer sets it; where there is none, movies are passed over.
namespace MoviePlayer {

inline PerRun<std::function<void(const std::string& path, Color background)>> system;

inline void PlayFullScreen(const std::string& path, Color background) {
    if (*system) (*system)(path, background);
}

} // namespace MoviePlayer

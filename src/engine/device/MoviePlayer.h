#pragma once
#include "engine/PerRun.h"
#include "engine/Vector.h"

#include <functional>
#include <string>

/// The system's movie player: it fills the screen, cropping the movie if necessary, and returns when the movie ends or
/// the screen is touched. The platform code sets it; without it, movies are skipped.
namespace MoviePlayer {

inline PerRun<std::function<void(const std::string& path, Color background)>> system;

inline void PlayFullScreen(const std::string& path, Color background) {
    if (*system) (*system)(path, background);
}

} // namespace MoviePlayer

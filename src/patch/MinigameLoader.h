#pragma once
#include "engine/Pending.h"
#include "engine/PerRun.h"

/// The small game that is played while data is downloaded.
namespace MinigameLoader {

inline PerRun<bool> IsPlayingMinigame;
inline void DestoryLoader() { PENDING("the game during downloads", static_cast<void>(*IsPlayingMinigame = false)); }

} // namespace MinigameLoader

#pragma once
#include "engine/Pending.h"

/// The small game that is played while data is downloaded.
namespace MinigameLoader {

inline bool IsPlayingMinigame() { return PENDING("the game during downloads", false); }
inline void DestoryLoader() { PENDING("the game during downloads"); }

} // namespace MinigameLoader

#pragma once
#include "engine/Clock.h"

/// How much of the last frame the player had the game before him, in real seconds. However long the phone slept or the
/// frame took, that is a moment. For what he has to read, or to answer:
///     for (float shown = 0; shown < seconds; shown += SeenSeconds()) co_yield nullptr;
inline float SeenSeconds() { return std::min(Clock::UnscaledDeltaTime(), 0.1f); }

#pragma once
#include "engine/Clock.h"

/// How long the player could see the last frame, in real seconds: at most 0.1, however long the phone slept or the
/// frame took. Use this for texts that have to be read or answered:
///     for (float shown = 0; shown < seconds; shown += SeenSeconds()) co_yield nullptr;
inline float SeenSeconds() { return std::min(Clock::UnscaledDeltaTime(), 0.1f); }

#pragma once
#include "engine/Clock.h"
#include "engine/PerRun.h"

/// For rows that one tap answers, and that then go. The next one moves up under the finger, and the second tap of a
/// double tap isn't meant for it.
///     DoubleTap::OnRowsMovedUp();              // when a row has gone
///     if (!DoubleTap::IsSecond()) Answer(true); // in what the row's button calls
namespace DoubleTap {

inline constexpr float Longest = 0.25f; // real seconds: nobody reads a row and taps it as fast
inline PerRun<float> movedUpAt{-Longest};

inline void OnRowsMovedUp() { movedUpAt = Clock::UnscaledTime(); }
inline bool IsSecond() { return Clock::UnscaledTime() - movedUpAt < Longest; }

} // namespace DoubleTap

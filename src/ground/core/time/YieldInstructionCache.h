#pragma once
#include "engine/Routine.h"

/// The engine's waits.
///     co_yield YieldInstructionCache::WaitForSeconds(0.5f);
namespace YieldInstructionCache {

// Works only in routines started with Component::StartRoutine.
[[nodiscard]] inline Yield WaitForEndOfFrame() { return {RoutineWait::Until::EndOfFrame}; }
[[nodiscard]] inline Yield WaitForFixedUpdate() { return {RoutineWait::Until::FixedStep}; }

/// Seconds of game time.
[[nodiscard]] inline Yield WaitForSeconds(float seconds) { return {RoutineWait::Until::Seconds, seconds}; }

} // namespace YieldInstructionCache

#pragma once
#include "engine/Routine.h"

/// Waits for routines that the engine steps (Component::StartRoutine), made once and shared.
///     co_yield YieldInstructionCache::WaitForSeconds(0.5f);
namespace YieldInstructionCache {

const Yield& WaitForEndOfFrame();
const Yield& WaitForFixedUpdate();
const Yield& WaitForSeconds(float seconds);  // of game time

}  // namespace YieldInstructionCache

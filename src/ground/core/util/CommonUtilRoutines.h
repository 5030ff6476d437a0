#pragma once
#include "engine/Routine.h"

/// Small routines for Component::StartRoutine. Callbacks may be empty, and aren't called if the routine is stopped.
namespace CommonUtil {

/// Calls the action once that many seconds of game time have passed.
Routine ExecuteAfterTime(float seconds, std::function<void()> action);
/// Calls the action now and in each frame until that many real seconds have passed.
Routine ExecuteContinueTime(float seconds, std::function<void()> action);
/// Ends once the condition holds. If it hasn't after that many real seconds, calls onTimeout instead.
Routine CheckConditionLimitTime(float limitSeconds, std::function<bool()> condition, std::function<void()> onTimeout);

} // namespace CommonUtil

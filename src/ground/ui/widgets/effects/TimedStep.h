#pragma once
#include "engine/Routine.h"

/// Calls `apply` once per frame with the fraction of the time that has passed, from 0 to just below 1; the caller must
/// set the final value. `timeStep` returns the time since the last frame. If `seconds` is 0, it ends at once.
///     co_yield TimedStep(0.3f, Clock::DeltaTime, [&](float t) { sprite->SetAlpha(curve.Evaluate(t)); });
Routine TimedStep(float seconds, std::function<float()> timeStep, std::function<void(float)> apply, float elapsed = 0);

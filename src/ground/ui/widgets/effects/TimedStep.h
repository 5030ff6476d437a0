#pragma once
#include "engine/Routine.h"

/// Calls `apply` once a frame with the part of the time that has passed, from 0 to just below 1; the caller sets the
/// end value. `timeStep` tells how much has passed since the frame before. Without any time it ends at once.
///     co_yield TimedStep(0.3f, Clock::DeltaTime, [&](float t) { sprite->SetAlpha(curve.Evaluate(t)); });
Routine TimedStep(float seconds, std::function<float()> timeStep, std::function<void(float)> apply, float elapsed = 0);

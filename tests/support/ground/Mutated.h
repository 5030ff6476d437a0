#pragma once
#include "engine/net/GSObject.h"

#include <random>

/// A copy with one value, at any depth, dropped, retyped or changed.
std::shared_ptr<GSObject> Mutated(const GSObject& message, std::mt19937& random);
/// Its readers may log a value that is absent, of another type or beyond measure, or that names nothing.
void AllowUnreadable();

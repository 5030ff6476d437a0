#pragma once
#include "engine/net/GSObject.h"

#include <random>

/// Returns a copy in which one value, at any depth, is missing, changed or of another type.
std::shared_ptr<GSObject> Mutated(const GSObject& message, std::mt19937& random);
/// Allows the errors that are logged when such a message is read: missing values, wrong types, unknown ids ...
void AllowUnreadable();

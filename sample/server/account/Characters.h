#pragma once
#include "sample/server/World.h"

/// Refuses a name that isn't allowed or is already taken.
void CheckNewName(World& world, const std::string& name);
bool HoldsProhibitedWord(const std::string& name);

#pragma once
#include "sample/server/World.h"

/// Refuses a name that no character may have, or that one has.
void CheckNewName(World& world, const std::string& name);
bool HoldsProhibitedWord(const std::string& name);

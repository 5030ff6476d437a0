#pragma once
#include "ground/core/FromAbove.h"

#include <string>

namespace HouseCommands {

/// Into the house of that user; the rest is the owner's character, as it is shown there.
inline constinit FromAbove<void(int uid, int cid, const std::string& name)> EnterHouse;

} // namespace HouseCommands

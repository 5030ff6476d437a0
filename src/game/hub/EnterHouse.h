#pragma once
#include "ground/core/FromAbove.h"

#include <string>

namespace HouseCommands {

/// Enters the house of the user `uid`; cid and name are its owner's character, as shown there.
inline constinit FromAbove<void(int uid, int cid, const std::string& name)> EnterHouse;

} // namespace HouseCommands

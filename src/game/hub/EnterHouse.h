#pragma once
#include "ground/core/Hook.h"

#include <string>

namespace HouseCommands {

/// Enters the house of the user `uid`; cid and name are its owner's character, as shown there.
inline constinit Hook<void(int uid, int cid, const std::string& name)> EnterHouse;

} // namespace HouseCommands

#pragma once
#include "ground/core/Hook.h"

#include <string>

namespace HouseCommands {

/// Enters the house of the user `uid`. `cid` and `name` are the owner's character that is shown there.
inline constinit Hook<void(int uid, int cid, const std::string& name)> EnterHouse;

} // namespace HouseCommands

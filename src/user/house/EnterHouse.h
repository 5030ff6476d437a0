#pragma once
#include "ground/core/FromGame.h"

#include <string>

namespace HouseCommands {

/// Into the house of that user; the rest is the owner's character, as it is shown there.
inline constinit FromGame<void(int uid, int cid, const std::string& name)> EnterHouse;

} // namespace HouseCommands

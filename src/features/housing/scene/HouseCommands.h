#pragma once
#include "engine/PerRun.h"

#include <string>

namespace HouseCommands {

inline PerRun<std::string> curHouseOwnerName;
inline PerRun<int> curHouseOwnerCid;
inline PerRun<bool> isExitHouseProcessing;

void EnterHouse(int uid, int cid, const std::string& name);

} // namespace HouseCommands

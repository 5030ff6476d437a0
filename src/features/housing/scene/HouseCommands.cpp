#include "features/housing/scene/HouseCommands.h"

#include "engine/Pending.h"
#include "game/field/MultiGameManager.h"

void HouseCommands::EnterHouse(int, int, const std::string&) { PENDING("houses"); }

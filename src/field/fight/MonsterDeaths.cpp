#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::ClearMonsterDeathInfo() { PENDING("rewards for monsters"); }

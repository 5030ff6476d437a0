/*
 * Defines the house part of MultiGameManager, an entry that is marked as pending.
 */
#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::EnterHouse(int, int, const std::string&) { PENDING("houses"); }

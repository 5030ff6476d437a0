/*
 * Defines the guild part of MultiGameManager, a request for guild skills that is marked as
 * pending.
 */
#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::GetGuildSkillList(Action) { PENDING("guild skills"); }

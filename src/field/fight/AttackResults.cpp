#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::ReadSkillCoolTimes(const GSObject&) { PENDING("skills that are still cooling"); }
void MultiGameManager::ReadOwnAura(const Record&) { PENDING("auras"); }

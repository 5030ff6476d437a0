#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::OnReceiveSkillCoolTimeData(const GSObject&) { PENDING("skills that are still cooling"); }
void MultiGameManager::OnReceiveAuraPacketData(const Record&) { PENDING("auras"); }

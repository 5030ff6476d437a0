#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::ProcessBuffPacket(ByteArray&, float) { PENDING("buffs"); }
void MultiGameManager::AddUpdateStat_ByTimeLimitOption() { PENDING("options that end"); }
void MultiGameManager::RemoveUpdateStat_ByTimeLimitOption() { PENDING("options that end"); }

/*
 * The quest members of MultiGameManager. The bodies name their feature to PENDING and do nothing
 * with their arguments.
 */
#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::RequestDailyQuestInfo(Action) { PENDING("daily quests"); }
void MultiGameManager::ProcessCharQuestInfoPacket(const GSArray&) { PENDING("the progress of quests"); }
void MultiGameManager::NewFieldOpenMissionProcess(int, int) { PENDING("portal quests"); }

#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::ClearMonsterDeathInfo() { PENDING("rewards for monsters"); }
void MultiGameManager::Process_MonsterDeathInfo(int) { PENDING("rewards for monsters"); }
void MultiGameManager::Send_Player_ConsumeHpItem() { PENDING("potions"); }
void MultiGameManager::OnPlayerMonsterDamage(const DamagePacketData&) { PENDING("damage"); }
void MultiGameManager::OnMonsterDamagePacketReceieved(int, int, const DamagePacketData&) { PENDING("damage"); }

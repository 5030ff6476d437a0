#include "engine/Pending.h"
#include "field/MultiGameManager.h"

static void Unsent() { PENDING("attack messages"); }

void MultiGameManager::SendChargeDot(int, std::shared_ptr<ByteArray>) { Unsent(); }
void MultiGameManager::SendChargeStart() { Unsent(); }
void MultiGameManager::SendChargeStop() { Unsent(); }
void MultiGameManager::SendCastSkillAttack(int, int, Vector3, int, Vector2) { Unsent(); }
void MultiGameManager::SendJobCastSkillAttack(int, int, Vector3, int, Vector2) { Unsent(); }
void MultiGameManager::SendChargeCastSkillAttack(int, Vector3, int, Vector2) { Unsent(); }

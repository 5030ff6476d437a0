#include "field/MultiGameManager.h"

#include "engine/Pending.h"

static void Unsent() { PENDING("attack messages"); }

void MultiGameManager::SendChargeDot(int, std::shared_ptr<ByteArray>) { Unsent(); }
void MultiGameManager::SendChargeStart() { Unsent(); }
void MultiGameManager::SendChargeStop() { Unsent(); }
void MultiGameManager::SendCastSkillAttack(int, int, Vector3, int, Vector2) { Unsent(); }
void MultiGameManager::SendJobCastSkillAttack(int, int, Vector3, int, Vector2) { Unsent(); }
void MultiGameManager::SendChargeCastSkillAttack(int, Vector3, int, Vector2) { Unsent(); }

DateTime MultiGameManager::GetServerDayTime() const { return PENDING("the server's clock", DateTime::Now()); }
void MultiGameManager::ResetServerDayTime() { PENDING("the server's clock"); }
void MultiGameManager::onResponseUserInfo(bool, const std::shared_ptr<GSObject>&, const ResultCode*) {
    PENDING("the account's data");
}
void MultiGameManager::SendReJoinGameMap() { PENDING("joining maps"); }
void MultiGameManager::SendJoinGameMap_ServerChange(bool) { PENDING("joining maps"); }
int8_t MultiGameManager::GetTimeZoneOffset() const { return PENDING("the server's clock", int8_t{0}); }
void MultiGameManager::UpdateDungeonInducing() { PENDING("the dungeon badge"); }
void MultiGameManager::AddUpdateStat_ByTimeLimitOption() { PENDING("options that end"); }
void MultiGameManager::RemoveUpdateStat_ByTimeLimitOption() { PENDING("options that end"); }
void MultiGameManager::ExitMultiDungeon() { PENDING("leaving a party's dungeon"); }

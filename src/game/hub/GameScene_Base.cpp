#include "game/hub/GameScene_Base.h"

#include "engine/Numbers.h"
#include "engine/net/GSObject.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/MultiGameManager.h"
#include "game/hub/UsablePotionCountUI.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/AttackPosition.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"

COMPONENT(GameScene_Base);

GameScene_Base::GameScene_Base() : damageProcessor(std::make_shared<DamageProcessor>(true, false, false)) {}

Ref<GameScene_Base> GameScene_Base::Current() {
    return As<GameScene_Base>(GameSceneManager::Instance()->GameScene_Base);
}

void GameScene_Base::ApplyDamage(CheckHitData& data) { damageProcessor->Execute(data); }

void GameScene_Base::OnWake() {
    BaseScene = &Object();
    RootUI = GameSceneManager::Instance()->RootUI;
    RootScene = GameSceneManager::Instance()->RootScene;
}

UsablePotionCountUI GameScene_Base::PotionDisplay() const { return {}; }

void GameScene_Base::LeaveThrough(const MAPEVENT& portal) {
    MultiGameManager::Instance()->Request_Move_FieldMap(portal);
}

/// Reconnects: this scene has no dungeon to leave, so client and server disagree.
void GameScene_Base::ExitPlayingMapEvent() {
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::RECONNECT);
}

void GameScene_Base::SendChargeDot(int attackIndex, Vector3 position, int attackDirection) {
    AttackMessages::SendChargeDot(attackIndex, GetClientInfo(position.x, position.y, attackDirection == 1));
}
void GameScene_Base::SendChargeStart() { AttackMessages::SendChargeStart(); }
void GameScene_Base::SendChargeStop() { AttackMessages::SendChargeStop(); }

void GameScene_Base::SendCastSkillAttack(int skillID, int petNum, Vector3 position, int facingDirection,
                                         Vector2 finalPosition) {
    AttackMessages::SendCastSkillAttack(skillID, petNum, position, facingDirection, finalPosition);
}
void GameScene_Base::SendJobCastSkillAttack(int skillID, int nNum, Vector3 position, int facingDirection,
                                            Vector2 finalPosition) {
    AttackMessages::SendJobCastSkillAttack(skillID, nNum, position, facingDirection, finalPosition);
}
void GameScene_Base::SendChargeCastSkillAttack(int skillID, Vector3 position, int facingDirection,
                                               Vector2 finalPosition) {
    AttackMessages::SendChargeCastSkillAttack(skillID, position, facingDirection, finalPosition);
}

std::shared_ptr<ByteArray> GameScene_Base::GetClientInfo(float posx, float posy, bool isFacingRight) {
    return AttackPosition::ClientInfo(posx, posy, isFacingRight);
}

std::shared_ptr<ByteArray> GameScene_Base::GetFinalPosInfo(Vector2 finalPosition) {
    auto bytes = std::make_shared<ByteArray>();
    bytes->WriteFloat(static_cast<float>(ToInt(finalPosition.x * 100)));
    bytes->WriteFloat(static_cast<float>(ToInt(finalPosition.y * -100)));
    return bytes;
}

Ref<OrvaneUIControl> GameScene_Base::CreateUI(const UIControlType* type) {
    const auto open = OrvaneUIManager::FindUIControlByUIView(type);
    return open ? open : OrvaneUIManager::OpenUIControl(type);
}

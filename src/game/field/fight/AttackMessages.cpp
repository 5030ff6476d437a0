// Sends the hero's attacks to the server, which pushes the results to all players in the room.
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/combat/hits/CheckHitData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/FieldPush.h"
#include "ground/net/wire/AttackPosition.h"
#include "ground/net/wire/MovementPacket.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"

// Skill indices: 0 to 2 are the pets' slots.
constexpr int jobSkillIndex = 3, chargeSkillIndex = 4;

static Record Hit(eAttackProtocolType type, int baseId, std::vector<int> monsters, std::shared_ptr<ByteArray> from) {
    const auto hit = std::make_shared<GSObject>();
    hit->PutByte("1", static_cast<uint8_t>(type));
    hit->PutInt("2", baseId);
    hit->PutIntArray("3", std::move(monsters));
    hit->PutByteArray("4", std::move(from));
    return hit;
}

static void SendHit(const Record& hit) {
    if (GameSceneManager::Instance()->CurScene() != GameScene::Lobby) Protocol::REQUEST_ATTACK_FIELD_MONSTER->Send(hit);
}

void AttackMessages::SendAttack(const CheckHitData& data) {
    const Record hit = Hit(data.attackType, data.baseId, data.monsterArray, data.startPosition);
    if (data.endPos != Vector2{}) hit->PutByteArray("5", data.endPosition);
    hit->PutByte("6", static_cast<uint8_t>(data.attackIndex));
    hit->PutIntArray("7", data.playerArray);
    SendHit(hit);
}

void AttackMessages::SendChargeDot(int attackIndex, std::shared_ptr<ByteArray> clientInfo) {
    const Record tick = Hit(eAttackProtocolType::CHARGESKILL, 0, {}, std::move(clientInfo));
    tick->PutByte("6", static_cast<uint8_t>(attackIndex));
    SendHit(tick);
}

void AttackMessages::SendChargeStart() { Protocol::REQUEST_START_CHARGE->Send(); }
void AttackMessages::SendChargeStop() { Protocol::REQUEST_STOP_CHARGE->Send(); }

static Record Cast(int skillIndex, Vector3 position, int facing, Vector2 end,
                   const Record& cast = std::make_shared<GSObject>()) {
    cast->PutInt("2", skillIndex);
    cast->PutByteArray("4", AttackPosition::ClientInfo(position.x, position.y, facing == 1));
    if (end != Vector2{}) cast->PutByteArray("5", AttackPosition::End(end));
    return cast;
}

void AttackMessages::SendCastSkillAttack(int, int petNum, Vector3 position, int facing, Vector2 end) {
    Protocol::REQUEST_CAST_SKILL_ATTACK->Send(Cast(petNum, position, facing, end));
}

void AttackMessages::SendJobCastSkillAttack(int, int nNum, Vector3 position, int facing, Vector2 end) {
    const Record cast = Cast(jobSkillIndex, position, facing, end);
    cast->PutInt("6", nNum);
    Protocol::REQUEST_CAST_SKILL_ATTACK->Send(cast);
}

void AttackMessages::SendChargeCastSkillAttack(int skillID, Vector3 position, int facing, Vector2 end) {
    Protocol::REQUEST_CAST_SKILL_ATTACK->Send(Cast(chargeSkillIndex, position, facing, end, Keys({{"1", skillID}})));
}

void AttackMessages::RequestEllySkill(int nSkill_Id) { Protocol::REQUEST_ELLY_SKILL->Send(Keys({{"1", nSkill_Id}})); }

static PlayerBuff& OwnBuffs() { return *OwnCharacter()->playerBuff; }

void AttackMessages::RequestAuraSkill_Toggle(int nSkill_Id, int skillGroup) {
    if (OwnBuffs().IsAuraRequesting) return;
    OwnBuffs().HasSameAura(skillGroup) ? RequestAuraSkill_Off() : RequestAuraSkill_On(nSkill_Id);
}

void AttackMessages::RequestAuraSkill_On(int nSkill_Id) {
    OwnBuffs().IsAuraRequesting = Protocol::REQUEST_AURA_SKILL->Send(Keys({{"1", nSkill_Id}}));
}

// On success, a separate push arrives, which also resets this flag.
FIELD_RESULT(REQUEST_AURA_SKILL, OnRequestAuraSkill) {
    if (!isSuccess && OwnCharacter()) OwnBuffs().IsAuraRequesting = false;
}

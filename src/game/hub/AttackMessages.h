#pragma once
#include "engine/Vector.h"

#include <memory>

class ByteArray;
struct CheckHitData;

/// Sends the hero's attacks to the server (game/field/fight/AttackMessages.cpp).
struct AttackMessages {
    static void SendAttack(const CheckHitData& data);
    static void RequestEllySkill(int nSkill_Id);
    // ignored until the reply to the last request has arrived
    static void RequestAuraSkill_Toggle(int nSkill_Id, int skillGroup);
    static void RequestAuraSkill_On(int nSkill_Id);
    static void RequestAuraSkill_Off() { RequestAuraSkill_On(0); }
    static void SendChargeDot(int attackIndex, std::shared_ptr<ByteArray> clientInfo);
    static void SendChargeStart();
    static void SendChargeStop();
    static void SendCastSkillAttack(int skillID, int petNum, Vector3 position, int facingDirection,
                                    Vector2 finalPosition);
    static void SendJobCastSkillAttack(int skillID, int nNum, Vector3 position, int facingDirection,
                                       Vector2 finalPosition);
    static void SendChargeCastSkillAttack(int skillID, Vector3 position, int facingDirection, Vector2 finalPosition);
};

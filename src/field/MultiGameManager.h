#pragma once
#include "core/Singleton.h"

#include <memory>

class ByteArray;

/// The hub of the shared field: what the own player does goes to the server through it, and what others do comes back.
class MultiGameManager : public SingletonGameObject<MultiGameManager> {
public:
    void SendChargeDot(int attackIndex, std::shared_ptr<ByteArray> clientInfo);
    void SendChargeStart();
    void SendChargeStop();
    void SendCastSkillAttack(int skillID, int petNum, Vector3 position, int facingDirection, Vector2 finalPosition);
    void SendJobCastSkillAttack(int skillID, int nNum, Vector3 position, int facingDirection, Vector2 finalPosition);
    void SendChargeCastSkillAttack(int skillID, Vector3 position, int facingDirection, Vector2 finalPosition);
};

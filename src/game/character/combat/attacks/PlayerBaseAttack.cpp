#include "game/character/combat/attacks/PlayerBaseAttack.h"

#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/skills/SkillTreeManager.h"

COMPONENT(PlayerAttack);
COMPONENT(MultiPlayerAttack);

void PlayerBaseAttack::InitCoolTime() {
    int slot = 0;
    for (int milliseconds : std::exchange(Skills().CooltimeList, {})) SetCooltime(slot++, milliseconds);
}

void MultiPlayerAttack::OnUpdate() {
    if (AttackCharging() && chargeSkill) {
        chargeSkill->sentEnd = true; // send no message: the other player's client ends the charge
        chargeSkill->UpdateChargeSkill();
    }
    CharacterState->isAttacking = !AttackFinished();
    AttackProcess();
}

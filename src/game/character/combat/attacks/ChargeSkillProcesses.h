#pragma once
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"

/// Grows for as long as it is held, and releases the attack of the tier that it has reached.
class ChargeAttackSkillProcess : public AChargeSkillProcess {
public:
    ChargeAttackSkillProcess(const ChargeSkillSetup& setup, const PlayerBaseAttack::Groups& tiers);
    void UpdateChargeSkill() override;
    void FinishChargeSkill() override;

private:
    void StartTimes() override;
    std::vector<PlayerBaseAttack::Slot> chargeAttacks;
};

/// Lasts its time. Held to the end, it releases its attack, if it has one, when the server confirms that.
class ChargeChannelingSkillProcess : public AChargeSkillProcess {
public:
    ChargeChannelingSkillProcess(const ChargeSkillSetup& setup, const PlayerBaseAttack::Group& release);
    void UpdateChargeSkill() override;
    void FinishChargeSkill() override { SendStop(); }

private:
    void OnServerChargeEnd(bool success) override;
    PlayerBaseAttack::Slot chargeAttack;
};

/// Lasts its time, and strikes every two seconds meanwhile.
class ChargeDotSkillProcess : public AChargeSkillProcess {
public:
    using AChargeSkillProcess::AChargeSkillProcess;
    void UpdateChargeSkill() override;
    void FinishChargeSkill() override;

private:
    void StartTimes() override;
    void End();
    void SendDot();
    double nextSendTime = 0;
    int attackCounter = 0;
};

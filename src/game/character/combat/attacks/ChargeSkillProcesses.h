#pragma once
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"

/// Charges while the button is held. Releasing the button starts the attack of the tier that was reached.
class ChargeAttackSkillProcess : public AChargeSkillProcess {
public:
    ChargeAttackSkillProcess(const ChargeSkillSetup& setup, const PlayerBaseAttack::Groups& tiers);
    void UpdateChargeSkill() override;
    void FinishChargeSkill() override;

private:
    void StartTimes() override;
    std::vector<PlayerBaseAttack::Slot> chargeAttacks;
};

/// Runs for a fixed time. If the button is held until the end, the skill's attack (if any) starts after the server's
/// confirmation.
class ChargeChannelingSkillProcess : public AChargeSkillProcess {
public:
    ChargeChannelingSkillProcess(const ChargeSkillSetup& setup, const PlayerBaseAttack::Group& release);
    void UpdateChargeSkill() override;
    void FinishChargeSkill() override { SendStop(); }

private:
    void OnServerChargeEnd(bool success) override;
    PlayerBaseAttack::Slot chargeAttack;
};

/// Runs for a fixed time, and hits every two seconds.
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

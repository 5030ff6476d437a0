#include "game/character/combat/attacks/ChargeSkillProcesses.h"

#include "engine/Clock.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/GameScene_Base.h"
#include "ground/data/tables/skills/SkillData.h"

#include <limits>

constexpr float endless = std::numeric_limits<float>::max();
constexpr float dotInterval = 2;

static PlayerBaseAttack::Slot SlotOf(const PlayerBaseAttack::Group& group) {
    return group ? std::make_shared<PlayerAttackData>(group) : nullptr;
}

ChargeAttackSkillProcess::ChargeAttackSkillProcess(const ChargeSkillSetup& setup, const PlayerBaseAttack::Groups& tiers)
    : AChargeSkillProcess(setup) {
    chargeInfo.maxChargeTime = endless;
    for (const auto& tier : tiers) chargeAttacks.push_back(SlotOf(tier));
}

void ChargeAttackSkillProcess::StartTimes() {
    AChargeSkillProcess::StartTimes();
    endTime = endless;
}

void ChargeAttackSkillProcess::UpdateChargeSkill() {
    if (!serverResponse) return;
    const int tier = chargeInfo.GetChargeStage(Clock::Time() - startTime);
    if (std::exchange(currentTier, tier) != tier) OnChangeChargeTier();
}

void ChargeAttackSkillProcess::FinishChargeSkill() {
    if (!IsRunning()) return;
    sentEnd = true; // no message needed: the attack itself tells the server
    OnChargeAttack(chargeAttacks.at(static_cast<size_t>(currentTier)));
}

ChargeChannelingSkillProcess::ChargeChannelingSkillProcess(const ChargeSkillSetup& setup,
                                                           const PlayerBaseAttack::Group& release)
    : AChargeSkillProcess(setup), chargeAttack(SlotOf(release)) {
    if (release) cleanupEffectID = release->skillData->skill_id;
}

void ChargeChannelingSkillProcess::UpdateChargeSkill() {
    if (ChargeEnd()) FinishChargeSkill();
}

void ChargeChannelingSkillProcess::OnServerChargeEnd(bool success) {
    // Starts the attack only once per charge, even if the server sends the charge's end several times.
    const bool accepted = std::exchange(serverResponse, false);
    if (success && accepted && chargeAttack && ChargeEnd()) OnChargeAttack(chargeAttack);
}

void ChargeDotSkillProcess::StartTimes() {
    AChargeSkillProcess::StartTimes();
    nextSendTime = startTime + dotInterval;
    attackCounter = 0;
}

void ChargeDotSkillProcess::UpdateChargeSkill() {
    if (!serverResponse) return;
    if (ChargeEnd()) return End();
    if (Clock::Time() < nextSendTime) return;
    OnChargeDot();
    nextSendTime = Clock::Time() + dotInterval;
    if (attackCounter < baseChargeData()->total_attack_count) SendDot();
}

void ChargeDotSkillProcess::FinishChargeSkill() {
    if (IsRunning()) End();
}

void ChargeDotSkillProcess::End() {
    sentEnd = true;
    OnChannelingEnd();
}

void ChargeDotSkillProcess::SendDot() {
    const auto scene = GameScene_Base::Current();
    if (!isPlayer || !IsRunning() || !scene) return;
    scene->SendChargeDot(++attackCounter, OwnCharacter()->Object().Position(), playerAttack->AttackDirection());
}

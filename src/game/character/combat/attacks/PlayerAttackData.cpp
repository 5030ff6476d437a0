#include "game/character/combat/attacks/PlayerAttackData.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/models/AnimationClip.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/net/wire/MovementPacket.h"

PlayerAttackGroup::PlayerAttackGroup(eAttackProtocolType type, const SkillData& skill)
    : protocolType(type), skillData(&skill), index(skill.IsChargeSkill() ? skill.ChargeSkillID() : skill.skill_id),
      skillDuration(static_cast<float>(skill.duration) * 0.001f),
      skillCastingTime(static_cast<float>(skill.casting_time) * 0.001f), cooldownTime(skill.cooldown_time) {
    if (!skill.UseBaseSkillRect())
        skillExtraData = SkillDataManager::Instance()->GetData_SkillAdditionalData(skill.skill_extra_id);
}

void PlayerAttackGroup::SetCost(const JobType* job) {
    const bool isElly = skillData->eSkillType() == SkillType::ELLY_SKILL;
    EllyCost = isElly ? skillData->consume_elly : 0;
    skillCost = isElly ? 0 : skillData->GetSkillCost(job ? job->energyType : EnergyPoolType::Mana);
}

bool PlayerAttackGroup::IsSkill() const { return protocolType != eAttackProtocolType::NORMAL; }

PlayerAttackData::PlayerAttackData(std::shared_ptr<PlayerAttackGroup> group, int step)
    : attackGroup(std::move(group)), totalAttackCounter(Skill().total_attack_count), normalAttackCounter(step) {}

bool PlayerAttackData::CanUse() const { return nextUsableTime < Clock::RealTime(); }

void PlayerAttackData::UpdateCoolTime(const PlayerCharacterInit& user) {
    const float reduction = user.playerStats ? user.playerStats->RealStat().CooldownReduction : 0;
    nextUsableTime = Clock::RealTime() + static_cast<float>(attackGroup->cooldownTime) * (1 - reduction);
}

std::string PlayerAttackData::ToString() const {
    return Format("PlayerAttackData based on skill id {0} skill name {1} animationClipName {2}", Skill().skill_id,
                  Skill().m_strName(), attackGroup->animationClip ? attackGroup->animationClip->name : "");
}

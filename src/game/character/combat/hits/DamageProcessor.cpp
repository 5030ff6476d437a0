#include "game/hub/DamageProcessor.h"

#include "game/character/combat/hits/CheckHitData.h"
#include "game/hub/AttackMessages.h"
#include "ground/data/tables/skills/SkillData.h"

static CheckHitData::E_PVP_LEVEL PvpLevel(const DamageProcessor& of) {
    using enum CheckHitData::E_PVP_LEVEL;
    return of.enableFreePvP ? FreePvP : of.enableRestrictedPvP ? RestrictedPvP : Banned;
}

void DamageProcessor::Execute(CheckHitData& data) const {
    const SkillType type = data.skillData.eSkillType();
    if (type == SkillType::AURA_SKILL)
        AttackMessages::RequestAuraSkill_Toggle(data.baseSkill_id, data.skillData.skill_group);
    else if (type == SkillType::ELLY_SKILL) AttackMessages::RequestEllySkill(data.baseSkill_id);
    else if (localDamage) HitLocally(data);
    else if (data.Publish(enableMonster, PvpLevel(*this))) AttackMessages::SendAttack(data);
}

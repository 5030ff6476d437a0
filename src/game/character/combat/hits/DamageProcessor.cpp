#include "game/hub/DamageProcessor.h"

#include "game/character/combat/hits/CheckHitData.h"
#include "game/hub/MultiGameManager.h"
#include "ground/data/tables/skills/SkillData.h"

static CheckHitData::E_PVP_LEVEL PvpLevel(const DamageProcessor& of) {
    using enum CheckHitData::E_PVP_LEVEL;
    return of.enableFreePvP ? FreePvP : of.enableRestrictedPvP ? RestrictedPvP : Banned;
}

void DamageProcessor::Execute(CheckHitData& data) const {
    MultiGameManager& hub = *MultiGameManager::Instance();
    const SkillType type = data.skillData.eSkillType();
    if (type == SkillType::AURA_SKILL) hub.RequestAuraSkill_Toggle(data.baseSkill_id, data.skillData.skill_group);
    else if (type == SkillType::ELLY_SKILL) hub.RequestEllySkill(data.baseSkill_id);
    else if (localDamage) HitLocally(data);
    else if (data.Publish(enableMonster, PvpLevel(*this))) hub.SendAttack(data);
}

#include "game/character/combat/hits/DamageProcessor.h"

#include "game/hub/MultiGameManager.h"
#include "game/tutorial/LocalProcessor.h"
#include "ground/data/tables/skills/SkillData.h"

CheckHitData::E_PVP_LEVEL DamageProcessor::GetPvpLevel() const {
    using enum CheckHitData::E_PVP_LEVEL;
    return enableFreePvP ? FreePvP : enableRestrictedPvP ? RestrictedPvP : Banned;
}

void DamageProcessor::Execute(CheckHitData& data) const {
    MultiGameManager& hub = *MultiGameManager::Instance();
    const SkillType type = data.skillData.eSkillType();
    if (type == SkillType::AURA_SKILL) hub.RequestAuraSkill_Toggle(data.baseSkill_id, data.skillData.skill_group);
    else if (type == SkillType::ELLY_SKILL) hub.RequestEllySkill(data.baseSkill_id);
    else if (localDamage) LocalProcessor::Execute(data);
    else if (data.Publish(enableMonster, GetPvpLevel())) hub.SendAttack(data);
}

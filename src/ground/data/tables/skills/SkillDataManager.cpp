/*
 * Finds skills by id, by group and level, and by job for charge skills, all from one set of rows.
 * ReadData fills the id table first, then builds the group index and the charge lists from its
 * rows. The charge lists hold pointers into those rows, so they must be rebuilt whenever the table
 * is read again.
 */
#include "ground/data/tables/skills/SkillDataManager.h"

#include "engine/Format.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/skills/AttackTimeDataManager.h"
#include "ground/data/tables/skills/SkillExtraDataManager.h"

TABLE_MANAGER(SkillDataManager);

const SkillData* SkillDataManager::GetData_SkillData(int skill_id, const std::function<void()>& OnError) const {
    const SkillData* skill = skillDataDic.Find(skill_id);
    if (!skill && OnError) OnError();
    return skill;
}

const SkillData* SkillDataManager::GetSkillData(int groupId, int level) const {
    const auto levels = skillGroupDic.All(groupId);
    // The level is a position in the group; the skill_level column is not consulted. In a group of
    // 5, level 5 is element 4, while levels 0 and 6 give null.
    return level >= 1 && level <= std::ssize(levels) ? &levels[static_cast<size_t>(level - 1)] : SkillData::Dummy;
}

int SkillDataManager::GetSkillRange(int nSkill_Id) const {
    const SkillData* skill = GetData_SkillData(nSkill_Id);
    if (!skill) return 1;
    const SkillExtraData* stages = GetData_SkillAdditionalData(skill->skill_extra_id);
    // A skill whose stage record is missing falls back to its own area.
    if (skill->UseBaseSkillRect() || !stages) return skill->area_right;
    int range = 0;
    for (const AdditionalArrayData& stage : stages->data_array) range = std::max(range, stage.area_right);
    return range;
}

const SkillExtraData* SkillDataManager::GetData_SkillAdditionalData(int id) const {
    return SkillExtraDataManager::Instance()->GetData_SkillAdditionalData(id);
}

const AttackTimeDataGroup* SkillDataManager::GetAttackTimeDataGroup(int skill_id) const {
    return AttackTimeDataManager::Instance()->GetAttackTimeDataGroup(skill_id);
}

std::vector<const SkillData*> SkillDataManager::GetChargeSkillList(JobBaseType job, WeaponType weapon) const {
    using enum JobBaseType;
    if (weapon == WeaponType::None) return {};
    const auto found = chargeSkillDictionary.find(job);
    if (found == chargeSkillDictionary.end()) {
        Debugs::LogError(
            Format("DB does not contain any charge skill data for jobtype {0} weapontype {1}", job, weapon));
        return {};
    }
    // Filtering works on a copy, so the stored list stays whole for the job's other weapons.
    std::vector<const SkillData*> tiers = found->second;
    // Only these jobs choose by weapon and sort by tier; the others get their full list in row
    // order.
    if (job == WARRIOR || job == EXPLORER || job == WARLORD || job == BLADER || job == TREASUREHUNTER) {
        std::erase_if(tiers, [&](const SkillData* tier) { return tier->ChargeWeaponType() != weapon; });
        std::ranges::stable_sort(tiers, {}, &SkillData::ChargeTier);
    }
    return tiers;
}

void SkillDataManager::ReadData(OrvaneDB& db) {
    skillDataDic.Read(db.GameDB());
    skillGroupDic.Build(skillDataDic.Rows());
    // Without this, a second read would keep pointers to the old rows and add the new ones after
    // them.
    chargeSkillDictionary.clear();
    for (const SkillData& skill : skillDataDic.Rows())
        if (skill.IsValidChargeSkill()) chargeSkillDictionary[skill.eSkillItemJob()].push_back(&skill);
}

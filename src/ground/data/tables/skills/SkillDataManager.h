#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/skills/SkillData.h"

#include <map>

struct AttackTimeDataGroup;
struct SkillExtraData;

class SkillDataManager : public OrvaneDataMono<SkillDataManager, eDataManagerType::SkillDataManager> {
public:
    /// Null for an unknown id, after calling `OnError`.
    const SkillData* GetData_SkillData(int skill_id, const std::function<void()>& OnError = {}) const;
    /// The rows of a group are its levels from 1 on, in table order; null where there is no such level.
    const SkillData* GetSkillData(int groupId, int level) const;
    /// How far the skill reaches in any of its stages, in hundredths of a world unit; 1 for an unknown skill.
    int GetSkillRange(int nSkill_Id) const;
    const SkillExtraData* GetData_SkillAdditionalData(int id) const;
    const SkillData* GetFirstSkillData(int groupId) const { return GetSkillData(groupId, 1); }
    const AttackTimeDataGroup* GetAttackTimeDataGroup(int skill_id) const;
    /// The tiers of what the job charges with that weapon; empty if it has nothing.
    std::vector<const SkillData*> GetChargeSkillList(JobBaseType job, WeaponType weapon) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&SkillData::skill_id> skillDataDic;
    Index<&SkillData::skill_group> skillGroupDic;
    std::map<JobBaseType, std::vector<const SkillData*>> chargeSkillDictionary;
};

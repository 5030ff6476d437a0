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
    /// The levels of a skill are the rows of its group, in table order and counted from 1. Null if there is no such
    /// level.
    const SkillData* GetSkillData(int groupId, int level) const;
    /// The furthest reach of any of the skill's stages, in hundredths of a world unit; 1 for an unknown skill.
    int GetSkillRange(int nSkill_Id) const;
    const SkillExtraData* GetData_SkillAdditionalData(int id) const;
    const SkillData* GetFirstSkillData(int groupId) const { return GetSkillData(groupId, 1); }
    const AttackTimeDataGroup* GetAttackTimeDataGroup(int skill_id) const;
    /// The steps of the charge skill that the job has with this weapon; empty if there is none.
    std::vector<const SkillData*> GetChargeSkillList(JobBaseType job, WeaponType weapon) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&SkillData::skill_id> skillDataDic;
    Index<&SkillData::skill_group> skillGroupDic;
    std::map<JobBaseType, std::vector<const SkillData*>> chargeSkillDictionary;
};

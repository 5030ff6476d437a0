#include "data/tables/skills/SkillDataManager.h"

#include "data/tables/skills/SkillExtraDataManager.h"

TABLE_MANAGER(SkillDataManager);

const SkillData* SkillDataManager::GetData_SkillData(int skill_id, const std::function<void()>& OnError) const {
    const SkillData* skill = skillDataDic.Find(skill_id);
    if (!skill && OnError) OnError();
    return skill;
}

const SkillData* SkillDataManager::GetSkillData(int groupId, int level) const {
    const auto levels = skillGroupDic.All(groupId);
    return level >= 1 && level <= std::ssize(levels) ? &levels[static_cast<size_t>(level - 1)] : SkillData::Dummy;
}

int SkillDataManager::GetSkillRange(int nSkill_Id) const {
    const SkillData* skill = GetData_SkillData(nSkill_Id);
    if (!skill) return 1;
    const SkillExtraData* stages = GetData_SkillAdditionalData(skill->skill_extra_id);
    if (skill->UseBaseSkillRect() || !stages) return skill->area_right;
    int range = 0;
    for (const AdditionalArrayData& stage : stages->data_array) range = std::max(range, stage.area_right);
    return range;
}

const SkillExtraData* SkillDataManager::GetData_SkillAdditionalData(int id) const {
    return OrvaneDataManager::skillExtraDataManager->GetData_SkillAdditionalData(id);
}

void SkillDataManager::ReadData(OrvaneDB& db) {
    skillDataDic.Read(db.GameDB());
    skillGroupDic.Build(skillDataDic.Rows());
}

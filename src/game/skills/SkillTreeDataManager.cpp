#include "game/skills/SkillTreeDataManager.h"

#include "game/skills/SkillTreePageList.h"
#include "ground/core/Debugs.h"

TABLE_MANAGER(SkillTreeDataManager);

std::shared_ptr<const SkillTreePageList> SkillTreeDataManager::GetSkillTreePageList(JobBaseType job) const {
    if (HasSkillTreePageList(job)) return m_SkillTreePageList.at(job);
    Debugs::LogError("no skill tree for job ", static_cast<int>(job));
    return std::make_shared<SkillTreePageList>();
}

int SkillTreeDataManager::GetStartLevelInfo(JobBaseType job, int nIndex) const {
    const SkillTreeData* row = GetSkillTreePageList(job)->GetSkillTreeFirstData(nIndex);
    return row ? row->m_nStartLevel : 0;
}

void SkillTreeDataManager::ReadData(OrvaneDB& db) {
    Records<SkillTreeData> levels;
    for (const CharacteristicData& row : db.GameDB()->ReadSQLData<CharacteristicData>())
        levels.Add() = SkillTreeData(row);
    m_SkillTreeDataList.Set(std::move(levels));

    m_SkillTreePageList.clear();
    std::map<std::tuple<JobBaseType, int, int>, std::shared_ptr<SkillTreeGroup>> m_SkillTreeGroupList;
    for (const SkillTreeData& row : m_SkillTreeDataList.Rows()) {
        auto& group = m_SkillTreeGroupList[{row.m_eJobBaseType, row.m_nPage, row.m_nGroupId}];
        const bool isNew = !group;
        if (isNew) group = std::make_shared<SkillTreeGroup>();
        group->AddSkillTreeData(&row);
        auto& tree = m_SkillTreePageList[row.m_eJobBaseType];
        if (!tree) tree = std::make_shared<SkillTreePageList>();
        if (isNew) tree->AddNode(group);
    }
}

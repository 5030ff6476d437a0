#pragma once
#include "ground/data/tables/jobs/SkillTreeData.h"

#include <algorithm>
#include <vector>

/// All levels of a skill in the skill tree.
struct SkillTreeGroup {
    /// The first row in the table, whatever its level. Its cost, parents, kind and position are used for the skill.
    const SkillTreeData* m_FirstData = nullptr;
    int m_nGroupId = 0;
    std::vector<const SkillTreeData*> m_SkillTreeDataList; // by ascending level

    void AddSkillTreeData(const SkillTreeData* row) {
        if (!m_FirstData) {
            m_FirstData = row;
            m_nGroupId = row->m_nGroupId;
        }
        auto& rows = m_SkillTreeDataList;
        rows.insert(std::ranges::upper_bound(rows, row->m_nCurrLevel, {}, &SkillTreeData::m_nCurrLevel), row);
    }
    const SkillTreeData* GetSkillTreeData(int nLevel) const {
        const auto found = std::ranges::find(m_SkillTreeDataList, nLevel, &SkillTreeData::m_nCurrLevel);
        return found == m_SkillTreeDataList.end() ? nullptr : *found;
    }
};

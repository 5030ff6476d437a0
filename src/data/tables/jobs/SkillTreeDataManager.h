#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/jobs/SkillTreeData.h"

class SkillTreeDataManager : public OrvaneDataMono<SkillTreeDataManager, eDataManagerType::SkillTreeDataManager> {
public:
    const SkillTreeData* GetSkillTreeData(int id) const { return m_SkillTreeDataList.Find(id); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&SkillTreeData::m_nId, Duplicates::FirstWins> m_SkillTreeDataList;
};

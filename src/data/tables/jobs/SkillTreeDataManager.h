#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/jobs/SkillTreeData.h"
#include "engine/Pending.h"

class SkillTreePageList;

class SkillTreeDataManager : public OrvaneDataMono<SkillTreeDataManager, eDataManagerType::SkillTreeDataManager> {
public:
    const SkillTreeData* GetSkillTreeData(int id) const { return m_SkillTreeDataList.Find(id); }
    std::shared_ptr<SkillTreePageList> GetSkillTreePageList(JobBaseType job) { return PENDING("skill trees", nullptr); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&SkillTreeData::m_nId, Duplicates::FirstWins> m_SkillTreeDataList;
};

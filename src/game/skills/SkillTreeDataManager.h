#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/jobs/SkillTreeData.h"

#include <map>

class SkillTreePageList;

class SkillTreeDataManager : public OrvaneDataMono<SkillTreeDataManager, eDataManagerType::SkillTreeDataManager> {
public:
    const SkillTreeData* GetSkillTreeData(int id) const { return m_SkillTreeDataList.Find(id); }
    bool HasSkillTreePageList(JobBaseType job) const { return m_SkillTreePageList.contains(job); }
    /// The job's tree with nothing learned, as a template to clone. If the job has no tree, logs that and returns an
    /// empty one.
    std::shared_ptr<const SkillTreePageList> GetSkillTreePageList(JobBaseType job) const;
    /// A new character's level in the skill at `nIndex` of SkillLevels; 0 if there is no such skill.
    int GetStartLevelInfo(JobBaseType job, int nIndex) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&SkillTreeData::m_nId, Duplicates::FirstWins> m_SkillTreeDataList;
    std::map<JobBaseType, std::shared_ptr<SkillTreePageList>> m_SkillTreePageList;
};

#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/jobs/CharStatusData.h"

class CharDataManager : public OrvaneDataMono<CharDataManager, eDataManagerType::CharDataManager> {
public:
    const CharStatusData* GetCharStatusData(JobBaseType eJobBaseType, int nLevel) const {
        return charStatusDataDic.Find(CharStatusData::KeyOf(eJobBaseType, nLevel));
    }
    std::vector<const CharStatusData*> GetCharStatusDataList(JobBaseType eJobBaseType) const; // by rising level

    // One figure of a level; -1 where it has no row.
    int GetExpTable(JobBaseType job, int nLevel) const { return Figure(job, nLevel, &CharStatusData::exppoint); }
    int GetRestMaxExp(JobBaseType job, int nLevel) const { return Figure(job, nLevel, &CharStatusData::rest_max_exp); }
    int GetRestMaxElly(JobBaseType job, int level) const { return Figure(job, level, &CharStatusData::rest_max_elly); }
    int GetSkillPoint(JobBaseType job, int nLevel) const { return Figure(job, nLevel, &CharStatusData::skill_point); }
    int GetSkillEnchantPoint(JobBaseType job, int nLevel) const {
        return Figure(job, nLevel, &CharStatusData::skill_up_point);
    }
    // Granted up to a level; -1 for a job without rows.
    int GetTotalSkillPoint(JobBaseType job, int nLevel) const {
        return Total(job, nLevel, &CharStatusData::skill_point);
    }
    int GetTotalSkillEnchantPoint(JobBaseType job, int nLevel) const {
        return Total(job, nLevel, &CharStatusData::skill_up_point);
    }
    /// How much of a level is done, from 0 to 1; 1 where it takes no experience, or it or the next has no row.
    float GetExpPercent(JobBaseType eJobBaseType, int nLevel, int nExp) const;

    void ReadData(OrvaneDB& db) override;

private:
    int Figure(JobBaseType job, int level, int CharStatusData::*column) const;
    int Total(JobBaseType job, int level, int CharStatusData::*column) const;

    Table<&CharStatusData::Key> charStatusDataDic;
    Index<&CharStatusData::job> byJob;
};

#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/jobs/CharStatusData.h"

class CharDataManager : public OrvaneDataMono<CharDataManager, eDataManagerType::CharDataManager> {
public:
    const CharStatusData* GetCharStatusData(JobBaseType eJobBaseType, int nLevel) const {
        return charStatusDataDic.Find(CharStatusData::KeyOf(eJobBaseType, nLevel));
    }
    std::vector<const CharStatusData*> GetCharStatusDataList(JobBaseType eJobBaseType) const; // by ascending level

    // A value for a certain level; -1 if the level isn't in the table.
    int GetExpTable(JobBaseType job, int nLevel) const { return Figure(job, nLevel, &CharStatusData::exppoint); }
    int GetRestMaxExp(JobBaseType job, int nLevel) const { return Figure(job, nLevel, &CharStatusData::rest_max_exp); }
    int GetRestMaxElly(JobBaseType job, int level) const { return Figure(job, level, &CharStatusData::rest_max_elly); }
    int GetSkillPoint(JobBaseType job, int nLevel) const { return Figure(job, nLevel, &CharStatusData::skill_point); }
    int GetSkillEnchantPoint(JobBaseType job, int nLevel) const {
        return Figure(job, nLevel, &CharStatusData::skill_up_point);
    }
    // The total up to a level; -1 if the job isn't in the table.
    int GetTotalSkillPoint(JobBaseType job, int nLevel) const {
        return Total(job, nLevel, &CharStatusData::skill_point);
    }
    int GetTotalSkillEnchantPoint(JobBaseType job, int nLevel) const {
        return Total(job, nLevel, &CharStatusData::skill_up_point);
    }
    /// How much of a level's experience has been earned, from 0 to 1. Returns 1 if the level needs no experience, or if
    /// it or the next one isn't in the table.
    float GetExpPercent(JobBaseType eJobBaseType, int nLevel, int nExp) const;

    void ReadData(OrvaneDB& db) override;

private:
    int Figure(JobBaseType job, int level, int CharStatusData::*column) const;
    int Total(JobBaseType job, int level, int CharStatusData::*column) const;

    Table<&CharStatusData::Key> charStatusDataDic;
    Index<&CharStatusData::job> byJob;
};

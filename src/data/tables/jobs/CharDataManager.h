#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/jobs/CharStatusData.h"

class CharDataManager : public OrvaneDataMono<CharDataManager, eDataManagerType::CharDataManager> {
public:
    const CharStatusData* GetCharStatusData(JobBaseType eJobBaseType, int nLevel) const {
        return charStatusDataDic.Find(CharStatusData::KeyOf(eJobBaseType, nLevel));
    }
    /// Granted up to a level; -1 for a job without rows.
    int GetTotalSkillPoint(JobBaseType eJobBaseType, int nLevel) const;
    /// How much of a level is done, from 0 to 1; 1 where it takes no experience, or it or the next has no row.
    float GetExpPercent(JobBaseType eJobBaseType, int nLevel, int nExp) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&CharStatusData::Key> charStatusDataDic;
    Index<&CharStatusData::job> byJob;
};

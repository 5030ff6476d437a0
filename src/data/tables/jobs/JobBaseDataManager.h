#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/ValueSets.h"
#include "data/tables/jobs/AttackEnchant.h"
#include "data/tables/jobs/JobBaseData.h"

class JobBaseDataManager : public OrvaneDataMono<JobBaseDataManager, eDataManagerType::JobBaseDataManager> {
public:
    /// The first such row, or null.
    const JobBaseData* GetJobBaseData(JobBaseType job) const { return jobBaseDataList.Find(static_cast<int>(job)); }
    const JobBaseData* GetJobBaseData(JobBaseType job, GenderType gender) const;

    /// By rising job experience, one for each job level.
    auto GetAttackEnchantList(JobBaseType job) const { return attackEnchantDic.All(static_cast<int>(job)); }
    /// The last step that the experience reaches; null below the first.
    const AttackEnchant* GetAttackEnchant(JobBaseType job, int64_t jobExp) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&JobBaseData::job, Duplicates::FirstWins> jobBaseDataList;
    Table<&AttackEnchant::job, Duplicates::FirstWins> attackEnchantDic;
};

#include "data/tables/jobs/JobBaseDataManager.h"

#include <algorithm>
#include <set>

TABLE_MANAGER(JobBaseDataManager);

const JobBaseData* JobBaseDataManager::GetJobBaseData(JobBaseType job, GenderType gender) const {
    for (const JobBaseData& row : jobBaseDataList.All(static_cast<int>(job)))
        if (GenderType{row.sex} == gender) return &row;
    return nullptr;
}

const AttackEnchant* JobBaseDataManager::GetAttackEnchant(JobBaseType job, int64_t jobExp) const {
    const AttackEnchant* reached = nullptr;
    for (const AttackEnchant& step : GetAttackEnchantList(job))
        if (step.job_exp <= jobExp) reached = &step;
    return reached;
}

void JobBaseDataManager::ReadData(OrvaneDB& db) {
    jobBaseDataList.Read(db.GameDB());

    Records<AttackEnchant> steps;
    std::set<std::pair<int, int>> levelsSeen;
    for (const AttackEnchant& row : db.GameDB()->ReadSQLData<AttackEnchant>())
        if (levelsSeen.emplace(row.job, row.job_level).second) steps.Add() = row;
    std::ranges::stable_sort(steps, {}, &AttackEnchant::job_exp);
    attackEnchantDic.Set(std::move(steps));
}

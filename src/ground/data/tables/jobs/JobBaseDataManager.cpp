/*
 * Finds a new character's defaults by job and gender, and the steps of a job's basic attack by job
 * experience. ReadData drops repeated levels and sorts the steps, and the lookups rely on both: a
 * step's position in the list counts as its job level.
 */
#include "ground/data/tables/jobs/JobBaseDataManager.h"

#include "ground/data/tables/constants/BasisType.h"

#include <algorithm>
#include <set>

TABLE_MANAGER(JobBaseDataManager);

const JobBaseData* JobBaseDataManager::GetJobBaseData(JobBaseType job, GenderType gender) const {
    for (const JobBaseData& row : jobBaseDataList.All(static_cast<int>(job)))
        if (GenderType{row.sex} == gender) return &row;
    return nullptr;
}

int JobBaseDataManager::GetDefaultShieldID(JobBaseType job) {
    return job == JobBaseType::KNIGHT || job == JobBaseType::TEMPLEKNIGHT ? BasisType::KNIGHT_DEF_SHIELD->GetInt() : 0;
}

const AttackEnchant* JobBaseDataManager::GetAttackEnchant(JobBaseType job, int64_t jobExp) const {
    const AttackEnchant* reached = nullptr;
    // Later steps replace earlier ones, which needs the ascending order. With steps at 0, 100 and
    // 300, an experience of 150 ends at the second.
    for (const AttackEnchant& step : GetAttackEnchantList(job))
        if (step.job_exp <= jobExp) reached = &step;
    return reached;
}

int JobBaseDataManager::GetJobExpTable(JobBaseType job, int jobLevel) const {
    const auto steps = GetAttackEnchantList(job);
    // Level 1 is at index 0; the job_level column isn't consulted.
    return jobLevel >= 1 && jobLevel <= std::ssize(steps) ? steps[jobLevel - 1].job_exp : -1;
}

float JobBaseDataManager::GetJobExpPercent(JobBaseType job, int jobLevel, int64_t jobExp) const {
    const int begin = GetJobExpTable(job, jobLevel), end = GetJobExpTable(job, jobLevel + 1);
    if (begin == -1 || end == -1 || begin == end) return 1;
    return static_cast<float>(jobExp - begin) / static_cast<float>(end - begin);
}

void JobBaseDataManager::ReadData(OrvaneDB& db) {
    jobBaseDataList.Read(db.GameDB());

    Records<AttackEnchant> steps;
    std::set<std::pair<int, int>> levelsSeen;
    // Duplicates are dropped before sorting, so the row that comes first in the table is kept, not
    // the one with the least experience.
    for (const AttackEnchant& row : db.GameDB()->ReadSQLData<AttackEnchant>())
        if (levelsSeen.emplace(row.job, row.job_level).second) steps.Add() = row;
    std::ranges::stable_sort(steps, {}, &AttackEnchant::job_exp);
    attackEnchantDic.Set(std::move(steps));
}

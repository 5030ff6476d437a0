/*
 * Defines the jobs and finds those that can use a weapon. The aliases below supply the short names
 * used in the header's list, so they must come before the definition.
 */
#include "ground/data/tables/sets/JobType.h"

#include <algorithm>

using Job = JobBaseType;
using enum WeaponType;
using enum EnergyPoolType;
constexpr auto Shield = SubWeaponType::Shield, Other = SubWeaponType::Other;

// The braced lists contain commas, at which the preprocessor splits them, so everything after the
// tier is passed on through __VA_ARGS__.
#define ROW(name, key, tier, ...) {{Job::key, tier}, __VA_ARGS__},
DEFINE_ENUM_WITH(JobType, JOB_TYPES, ROW)
#undef ROW

std::vector<JobBaseType> JobType::GetJobTypesFromWeapon(WeaponType weapon) {
    std::vector<JobBaseType> jobs;
    for (const JobType& job : Rows())
        if (std::ranges::count(job.primaryWeaponSet, weapon)) jobs.push_back(job.Key);
    // In row order: for THS the result is WARRIOR, then WARLORD. It is empty if no job has the
    // weapon.
    return jobs;
}

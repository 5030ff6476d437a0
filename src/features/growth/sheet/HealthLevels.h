#pragma once
#include "ground/data/tables/jobs/HealthData.h"

/// The hero's health levels, which rise by eating food.
namespace HealthLevels {
const HealthData* Reached(int exp);               // null below the first level
const HealthData* After(const HealthData& level); // null after the last level
float Share(const HealthData& level, int exp);    // progress to the next level, 0 to 1; 1 at the last
/// The bonuses of all reached levels, added up for each kind.
std::vector<HealthData::Buff> Sum(int exp);
} // namespace HealthLevels

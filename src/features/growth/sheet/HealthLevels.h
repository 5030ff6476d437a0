#pragma once
#include "ground/data/tables/jobs/HealthData.h"

/// The levels of health that food leads to.
namespace HealthLevels {
const HealthData* Reached(int exp);               // null below the first
const HealthData* After(const HealthData& level); // null for the last
float Share(const HealthData& level, int exp);    // of the way to the next; 1 at the last
/// What all reached levels grant together, each kind of option once.
std::vector<HealthData::Buff> Sum(int exp);
} // namespace HealthLevels

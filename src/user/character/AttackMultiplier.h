#pragma once
#include "user/character/CharacterStats.h"

/// The factor by which a job's main stat increases its attack, for example 1.3 with 100 points.
float AttackMultiplier(JobBaseType job, const CharacterStats& stats);

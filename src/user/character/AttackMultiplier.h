#pragma once
#include "user/character/CharacterStats.h"

/// What the main stat of a job makes of its attack: 1.3 with 100 points of it.
float AttackMultiplier(JobBaseType job, const CharacterStats& stats);

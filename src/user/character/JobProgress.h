#pragma once
#include "ground/core/PerHero.h"

class UserCharacterData;

/// How far a character has come in its job.
namespace JobProgress {
int LevelOf(const UserCharacterData& character);        // 1 before the first job experience, and without a step
float ShareOfLevel(const UserCharacterData& character); // from 0 to 1; 1 at the last level

/// The own one has risen since the sheet's attack panel was last opened: the button to it is marked.
inline PerHero<bool> hasRisen;
} // namespace JobProgress

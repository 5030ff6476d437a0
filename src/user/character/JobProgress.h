#pragma once
#include "ground/core/PerHero.h"

class UserCharacterData;

/// The progress of a character in its job.
namespace JobProgress {
int LevelOf(const UserCharacterData& character);        // 1 if there is no job experience yet
float ShareOfLevel(const UserCharacterData& character); // from 0 to 1; 1 at the last level

/// Whether the hero's job level has risen since the player last opened the attack panel. Its button is then marked.
inline PerHero<bool> hasRisen;
} // namespace JobProgress

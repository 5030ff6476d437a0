#pragma once

class UserCharacterData;

/// How far a character has come in its job.
namespace JobProgress {
int LevelOf(const UserCharacterData& character);        // 1 before the first job experience, and without a step
float ShareOfLevel(const UserCharacterData& character); // from 0 to 1; 1 at the last level
} // namespace JobProgress

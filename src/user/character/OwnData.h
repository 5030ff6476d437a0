#pragma once
#include <memory>

class UserCharacterData;

/// The hero: the character that is being played. If there is none, this throws AbsentError, which ends the caller's
/// handler.
UserCharacterData& OwnData();
std::shared_ptr<UserCharacterData> FindOwnData(); // null if there is none
bool IsOwnCharacter(int cid);                     // false if there is none

/// Only for the CharacterManager.
void SetOwnData(std::shared_ptr<UserCharacterData> character);

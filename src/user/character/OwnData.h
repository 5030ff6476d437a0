#pragma once
#include <memory>

class UserCharacterData;

/// The character that is being played. Without one this throws AbsentError, which ends the handler that asked.
UserCharacterData& OwnData();
std::shared_ptr<UserCharacterData> FindOwnData(); // null without one
bool IsOwnCharacter(int cid);                     // false without one

/// Only the CharacterManager chooses him.
void SetOwnData(std::shared_ptr<UserCharacterData> character);

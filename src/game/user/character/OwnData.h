#pragma once

class UserCharacterData;

/// The character that is being played. Without one this throws AbsentError, which ends the handler that asked.
UserCharacterData& OwnData();
bool IsOwnCharacter(int cid); // false without one

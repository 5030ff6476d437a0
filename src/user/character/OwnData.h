#pragma once
#include "engine/Ref.h"

#include <memory>

class PlayerCharacterInit;
class UserCharacterData;

/// The character that is being played. Without one this throws AbsentError, which ends the handler that asked.
UserCharacterData& OwnData();
std::shared_ptr<UserCharacterData> FindOwnData(); // null without one
Ref<PlayerCharacterInit> OwnCharacter();          // its figure in the field; absent without one
bool IsOwnCharacter(int cid);                     // false without one

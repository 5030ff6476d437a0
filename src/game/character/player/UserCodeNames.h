#pragma once

class UserCharacterData;

/// Whether the account's main character still bears the name that it was given at first: its user code.
bool IsNamedByUserCode(const UserCharacterData& character);

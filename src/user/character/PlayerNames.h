#pragma once
#include <string>

class UserCharacterData;

/// What players are called on the screen.
namespace PlayerNames {

/// The code that stands in place of a character's id.
std::string Code(int cid);
std::string Full(const std::string& name, int cid);  // with its code, should an edition want that
std::string Shown(const std::string& name, int cid); // the same, for a text with markup

/// Whether the account's main character still bears the name that it was given at first: its user code.
bool IsNamedByUserCode(const UserCharacterData& character);

} // namespace PlayerNames

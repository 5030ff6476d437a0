#pragma once
#include <string>
#include <string_view>

class UserCharacterData;

/// The code that players see instead of a character's id.
struct UserCodes {
    static int EncodeCID(int cid);
    static int DecodeCID(int encodedCid);
    static std::string EncodedCIDToString(int encodedCid);
    static int StringToEncodedCID(std::string_view userCode); // throws FormatError
    static std::string GetUserNameFormat(const std::string& name, const std::string& userCode) { return name; }
};

/// The names of players as shown on the screen.
namespace PlayerNames {

std::string Code(int cid);
std::string Full(const std::string& name, int cid);  // the name alone; an edition could add the player's code here
std::string Shown(const std::string& name, int cid); // like Full, but escaped for texts with markup

/// Whether the account's main character still has the name it started with, which is its user code.
bool IsNamedByUserCode(const UserCharacterData& character);

} // namespace PlayerNames

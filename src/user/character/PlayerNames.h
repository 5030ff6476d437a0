#pragma once
#include <string>
#include <string_view>

class UserCharacterData;

/// The code that players see in place of a character's id.
struct UserCodes {
    static int EncodeCID(int cid);
    static int DecodeCID(int encodedCid);
    static std::string EncodedCIDToString(int encodedCid);
    static int StringToEncodedCID(std::string_view userCode); // throws FormatError
    static std::string GetUserNameFormat(const std::string& name, const std::string& userCode) { return name; }
};

/// What players are called on the screen.
namespace PlayerNames {

std::string Code(int cid);
std::string Full(const std::string& name, int cid);  // with its code, should an edition want that
std::string Shown(const std::string& name, int cid); // the same, for a text with markup

/// Whether the account's main character still bears the name that it was given at first: its user code.
bool IsNamedByUserCode(const UserCharacterData& character);

} // namespace PlayerNames

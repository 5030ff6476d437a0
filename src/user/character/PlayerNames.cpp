#include "user/character/PlayerNames.h"

#include "engine/Errors.h"
#include "engine/Numbers.h"
#include "user/character/ChatText.h"
#include "user/character/UserCharacterData.h"
#include "user/records/AccountState.h"

#include <charconv>

bool PlayerNames::IsNamedByUserCode(const UserCharacterData& character) {
    const std::string code = character.UserCode();
    const auto upper = [](unsigned char c) { return std::toupper(c); };
    return character.CID == OwnAccount().MainCharCID &&
           std::ranges::equal(character.Name().substr(0, code.size()), code, {}, upper);
}

// The user code.

static constexpr uint32_t CodeOffset = 0x2A5C91E7;
static constexpr int CodeBits = 31;
// CodeBits is prime, so no two bits get the same place
static constexpr int Scattered(int bit) { return (bit * 12 + 5) % CodeBits; }

int UserCodes::EncodeCID(int cid) {
    const uint32_t sum = static_cast<uint32_t>(cid) + CodeOffset;
    uint32_t code = 0;
    for (int bit = 0; bit < CodeBits; bit++) code |= (sum >> bit & 1) << Scattered(bit);
    return static_cast<int>(code);
}

int UserCodes::DecodeCID(int encodedCid) {
    uint32_t sum = 0;
    for (int bit = 0; bit < CodeBits; bit++) sum |= (static_cast<uint32_t>(encodedCid) >> Scattered(bit) & 1) << bit;
    return static_cast<int>(sum - CodeOffset);
}

std::string PlayerNames::Code(int cid) { return UserCodes::EncodedCIDToString(UserCodes::EncodeCID(cid)); }
std::string PlayerNames::Full(const std::string& name, int cid) {
    return UserCodes::GetUserNameFormat(name, Code(cid));
}
std::string PlayerNames::Shown(const std::string& name, int cid) { return ChatText::ShownName(Full(name, cid)); }

static std::string ReverseString(std::string_view s) { return {s.rbegin(), s.rend()}; }

std::string UserCodes::EncodedCIDToString(int encodedCid) { return ReverseString(FormatNumber(encodedCid, "X8")); }

int UserCodes::StringToEncodedCID(std::string_view userCode) {
    const std::string digits = ReverseString(userCode);
    uint32_t code = 0;
    const auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), code, 16);
    if (fault != std::errc() || end != digits.data() + digits.size()) throw FormatError("Malformed user code");
    return static_cast<int>(code);
}

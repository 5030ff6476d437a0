#pragma once
#include <string>
#include <string_view>

enum class ClientText : int; // ClientText.h

/// The game's texts by id, in the player's language. For an unknown id, these functions return the default value. If
/// they have none, they log an error and return "TEXT_ERROR".
namespace cText {

std::string GetText(int id);
std::string GetText(int id, std::string_view defaultValue);
std::string GetTextCode(int id, int errCode); // with the code in brackets on a separate line
// with the message in brackets on a separate line, if it isn't empty
std::string GetTextMessage(int id, std::string_view msg);

} // namespace cText

namespace cTextExtensions {
inline std::string GetcText(int id) { return cText::GetText(id); }
} // namespace cTextExtensions

namespace ClientTextExtensions {
inline std::string GetText(ClientText text) { return cText::GetText(static_cast<int>(text)); }
} // namespace ClientTextExtensions

#pragma once
#include <string>
#include <string_view>

enum class ClientText : int; // ClientText.h

/// The game's texts by their ids, in the player's language. An unknown id gives the given default; without one it is
/// an error, and gives "TEXT_ERROR".
namespace cText {

std::string GetText(int id);
std::string GetText(int id, std::string_view defaultValue);
std::string GetTextCode(int id, int errCode);             // with the code in brackets on a line of its own
std::string GetTextMessage(int id, std::string_view msg); // the same with a message, if there is one

} // namespace cText

namespace cTextExtensions {
inline std::string GetcText(int id) { return cText::GetText(id); }
} // namespace cTextExtensions

namespace ClientTextExtensions {
inline std::string GetText(ClientText text) { return cText::GetText(static_cast<int>(text)); }
} // namespace ClientTextExtensions

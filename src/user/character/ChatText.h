#pragma once
#include <string>

/// Makes texts of players safe to show.
namespace ChatText {

inline constexpr int LongestText = 200, LongestCall = 40, LongestName = 40; // in UTF-16 units

/// Puts the typed text on one line, limits it to `longest`, masks forbidden words and escapes markup.
std::string Shown(const std::string& typed, int longest = LongestText);
std::string ShownName(const std::string& name);
/// A received name of a character or guild, on one line and limited to LongestName, but not escaped.
std::string Name(const std::string& received);

} // namespace ChatText

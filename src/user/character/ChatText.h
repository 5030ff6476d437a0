#pragma once
#include <string>

/// What players type, made harmless.
namespace ChatText {

inline constexpr int LongestText = 200, LongestCall = 40, LongestName = 40; // in UTF-16 units

/// On one line and no longer than that, without prohibited words, escaped.
std::string Shown(const std::string& typed, int longest = LongestText);
std::string ShownName(const std::string& name);
/// A character's or guild's name as it came, on one line and no longer than a name can be; not escaped yet.
std::string Name(const std::string& received);

} // namespace ChatText

#pragma once
#include <string>

enum class OptionType : int;

namespace Constants {

/// Formats an option's value for the player: "1,250", or "2.5%" for chances and percentages, which are stored in
/// tenths.
std::string GetOptionValueText(OptionType option, int value);

} // namespace Constants

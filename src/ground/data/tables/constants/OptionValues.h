#pragma once
#include <string>

enum class OptionType : int;

namespace Constants {

/// What a plain number of an option means to a player: "1,250", or "2.5%" for chances and shares, which count in
/// tenths.
std::string GetOptionValueText(OptionType option, int value);

} // namespace Constants

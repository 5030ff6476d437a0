#pragma once
#include <string>

enum class OptionType : int;

namespace Constants {

/// Formats an option's value for the player: "1,250", or "2.5%" for critical hits, healing and cool-downs, which are
/// stored in tenths of a percent.
std::string GetOptionValueText(OptionType option, int value);

} // namespace Constants

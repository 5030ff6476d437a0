#pragma once
#include <string>

namespace CommonUtil {

/// Empty for 0, and for an unknown map, which is logged.
std::string MapNameOf(int mapIndex);
/// The name of a place that isn't a map, such as an event or a dungeon, where things can be found; empty for other
/// numbers.
std::string GetSpecialDropMapText(int index);

} // namespace CommonUtil

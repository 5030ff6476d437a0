#pragma once
#include <string>

namespace CommonUtil {

/// Empty for 0, and for an unknown map, which is logged.
std::string MapNameOf(int mapIndex);
/// Where things are found that is no map, such as an event or a dungeon; empty for other numbers.
std::string GetSpecialDropMapText(int index);

} // namespace CommonUtil

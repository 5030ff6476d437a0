#pragma once
#include <string>

namespace CommonUtil {

/// Where things are found that is no map, such as an event or a dungeon; empty for other numbers.
std::string GetSpecialDropMapText(int index);

} // namespace CommonUtil

#pragma once
#include <string>
#include <string_view>

/// Helpers for scenes and the field.
namespace CommonUtil {

/// The bundle group of a monster's templates: " 7" gives "Public/MONSTER/007"; what is no number counts as 0.
std::string ConvertSquenceToMonsterSubPath(std::string_view sequence);

} // namespace CommonUtil

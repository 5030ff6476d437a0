#pragma once
#include "core/util/CommonUtilText.h"
#include "engine/Numbers.h"

/// The game's values as the player sees them.
namespace GameObjectUtils {

/// Cuts the decimals off, whatever its name says: 2.7 gives 2.
inline int CeilToInt(float fTarget) { return ToInt(fTarget + 1e-10f); }

inline std::string ColorForm(std::string_view strTarget, const HexColor& Color) {
    return CommonUtil::StringColorForm(strTarget, Color);
}

} // namespace GameObjectUtils

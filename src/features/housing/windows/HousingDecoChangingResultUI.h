#pragma once
#include "engine/Pending.h"

/// Shows what more, or fewer, deco points have changed.
namespace HousingDecoChangingResultUI {

/// Only if the house reaches another option.
inline void ShowUIIfNeed(int beforeDecoPoint, int afterDecoPoint) { PENDING("the result of decorating"); }

} // namespace HousingDecoChangingResultUI

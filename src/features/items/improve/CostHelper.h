#pragma once
#include "engine/Pending.h"

/// What improving items costs in this edition.
namespace CostHelper {

inline void Init() { PENDING("the edition's costs"); }

} // namespace CostHelper

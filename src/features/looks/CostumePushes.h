#pragma once
#include "engine/Signal.h"

namespace CostumePushes {

/// Raised after a new face, hair or hair colour has been applied to the player's hero.
Signal<>& OnBuyAllBeauty();

} // namespace CostumePushes

#pragma once
#include "engine/Signal.h"

namespace CostumePushes {

/// After the playing character's new face, hair or hair colour has been applied.
Signal<>& OnBuyAllBeauty();

} // namespace CostumePushes

#pragma once
#include "engine/Pending.h"

/// Rewards for watching ads.
namespace AdRewardService {
inline void RequestAdvertiseInfo() { PENDING("rewarded ads"); }
} // namespace AdRewardService

#pragma once
#include "ground/core/Hook.h"

/// For replies that contain the total amount of gold. The total includes gold from killed monsters whose death hasn't
/// been shown yet, so that gold is added first.
void SetWholeGold(int gold);

/// Immediately adds the rewards of killed monsters whose death hasn't been shown yet.
inline constinit Hook<void()> GrantWaitingRewards;

#pragma once
#include "ground/core/Hook.h"

/// For replies that contain the total amount of gold. It includes gold that falling monsters haven't dropped yet, so
/// that is added first.
void SetWholeGold(int gold);

/// Adds the rewards of monsters that are still falling, at once.
inline constinit Hook<void()> GrantWaitingRewards;

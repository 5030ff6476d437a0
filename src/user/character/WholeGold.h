#pragma once
#include "ground/core/FromAbove.h"

/// For a reply that names all the gold there is. What falling monsters have yet to bring is in it, and comes first.
void SetWholeGold(int gold);

/// What falling monsters have yet to bring comes now.
inline constinit FromAbove<void()> GrantWaitingRewards;

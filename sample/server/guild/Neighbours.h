#pragma once
#include "sample/server/World.h"

/// Creates two dozen simulated guilds, and another one led by the given character, with an example of everything. If
/// they already exist, simulates their activity since then.
void SettleGuilds(World& world, int leaderCid);

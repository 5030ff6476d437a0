#pragma once
#include "sample/server/World.h"

/// Fills the world with two dozen guilds, and gives the character of that cid one of its own, with all that a visitor
/// may want to see. In a world that has them already, they have lived on meanwhile.
void SettleGuilds(World& world, int leaderCid);

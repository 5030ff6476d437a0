#pragma once
#include "sample/server/housing/House.h"

/// Everyone who has a house, including 45 simulated owners.
std::vector<Account*> HouseOwners(World& world);
Account& OwnerOf(World& world, int uid); // refuses with NOTHING_HOUSE

/// Gives the simulated owners their likes, which each season resets.
void SettleNeighbours(World& world, int season);

#pragma once
#include "sample/server/housing/House.h"

/// Everyone who has a house, the world's own neighbours among them: 45, of whom three have furnished theirs.
std::vector<Account*> HouseOwners(World& world);
Account& OwnerOf(World& world, int uid); // refuses with NOTHING_HOUSE

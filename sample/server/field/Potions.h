#pragma once
#include "sample/server/account/Belongings.h"

/// Adds the HP potions that time has brought, and gives the seconds until the next; 0 with a full stock.
int RefillPotions(World& world, OwnedCharacter& character);

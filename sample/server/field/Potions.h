#pragma once
#include "sample/server/account/Belongings.h"

/// Adds the HP potions that are due, and returns the seconds until the next one; 0 if the stock is full.
int RefillPotions(World& world, OwnedCharacter& character);

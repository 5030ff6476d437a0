#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <vector>

/// What recipes make of an item. The same potions in the same number are listed once.
std::vector<GiftData> ItemsCraftedFrom(int itemId);

#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <vector>

/// The things that can be crafted from an item. Equal amounts of the same potion are listed only once.
std::vector<GiftData> ItemsCraftedFrom(int itemId);

#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <vector>

// What else an item is good for.

/// What recipes make of it. The same potions in the same number are listed once.
std::vector<GiftData> ItemsCraftedFrom(int itemId);
/// Whether the current bingo board collects it.
bool IsCollectedForBingo(int itemId);

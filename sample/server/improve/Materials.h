#pragma once
#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Room.h"

// What improving and crafting ask of the player's items.

int EnchantOf(const OwnedItem& item); // its level

void SpendGold(OwnedCharacter& character, int price); // refuses with NOT_ENOUGHT_GOLD
void Remove(OwnedCharacter& character, int64_t serial);

/// The materials of a recipe, so many times, as the request names them: under "2" the stacks of plain ones, without
/// counts, taken in that order; under "p" an item for each group. Refuses, before it takes any, what
/// isn't enough, doesn't fit, is worn, or is `target`.
void TakeMaterials(OwnedCharacter& character, int makeId, const Request& request, int times = 1, int64_t target = 0);

/// So many of an item from the stacks that a request names, in that order. Refuses with NOT_VALUE what isn't such a
/// stack, and with NOT_ENOUGHT_COUNT, before it takes any.
void TakeFrom(OwnedCharacter& character, const std::vector<int64_t>& stacks, int itemId, int count);

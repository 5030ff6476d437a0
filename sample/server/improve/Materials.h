#pragma once
#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Room.h"

// Taking the items needed for improving and crafting

int EnchantOf(const OwnedItem& item); // the item's enchant level

void Remove(OwnedCharacter& character, int64_t serial);

/// Takes the materials of a recipe `times` times, as listed in the request: "2" contains the stacks of plain materials,
/// used in that order, and "p" an item for each material group. If an item is missing, doesn't fit, is equipped, or is
/// `target`, refuses before taking any.
void TakeMaterials(OwnedCharacter& character, int makeId, const Request& request, int times = 1, int64_t target = 0);

/// Takes `count` of an item from the given stacks, in that order. Before taking any, refuses with NOT_VALUE if a stack
/// holds something else, or with NOT_ENOUGHT_COUNT if they hold too few.
void TakeFrom(OwnedCharacter& character, const std::vector<int64_t>& stacks, int itemId, int count);

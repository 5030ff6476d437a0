#pragma once
#include "engine/Promise.h"
#include "features/items/bag/ItemServices.h"
#include "features/items/improve/puzzle/PuzzleItemConsumer.h"

struct PetGradeData;

/// Pieces in the sockets of equipment. The edition decides which half it has (UsesSocketEnchant in ItemSockets.h).
namespace PuzzleService {
using Item = std::shared_ptr<UserItemData>;

// One socket, one piece: it can be taken out again, for the diamonds of its grade's row.
bool EquipPuzzle(RequestGuard& guard, Item equipmentItem, Item puzzleItem, Answered answered = {});
bool ExtractPuzzle(RequestGuard& guard, Item equipmentItem, const PetGradeData* gradeData, Answered answered = {});

/// Three sockets that pieces raise. Gives nothing if the piece broke; fails with a CannotUsePuzzleException.
Promise<std::optional<PuzzleEnchantResult>> PuzzleEnchant(Item puzzleItem, Item targetItem);
} // namespace PuzzleService

#pragma once
#include "engine/Promise.h"
#include "features/items/bag/ItemServices.h"
#include "features/items/improve/puzzle/PuzzleItemConsumer.h"

struct PetGradeData;

/// Uses pieces on the sockets of equipment. Each edition has one of the two systems below (UsesSocketEnchant in
/// ItemSockets.h).
namespace PuzzleService {
using Item = std::shared_ptr<UserItemData>;

// Editions in which an item has one socket, for one piece. Taking the piece out costs diamonds, depending on its grade.
bool EquipPuzzle(RequestGuard& guard, Item equipmentItem, Item puzzleItem, Answered answered = {});
bool ExtractPuzzle(RequestGuard& guard, Item equipmentItem, const PetGradeData* gradeData, Answered answered = {});

/// For editions in which an item has three sockets, and using up a piece improves one of them. Resolves to nullopt if
/// the piece broke; rejected with a CannotUsePuzzleException.
Promise<std::optional<PuzzleEnchantResult>> PuzzleEnchant(Item puzzleItem, Item targetItem);
} // namespace PuzzleService

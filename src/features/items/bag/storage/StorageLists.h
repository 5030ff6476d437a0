#pragma once
#include "features/items/bag/storage/StorageDataManager.h"

/// The contents of the two halves of the storage window, and the rules for moving things between them.
namespace StorageLists {

enum class StoredOrder : int { GET, TYPE };
enum class OwnedOrder : int { GET, TIER, TYPE };

std::vector<StorageData> Stored(StorageDataManager::Kind kind, StoredOrder order);
std::vector<StorageData> Owned(StorageDataManager::Kind kind, OwnedOrder order); // equipped items first

// These return the text that explains why the thing can't be moved; 0 if it can.
int WhyNotStored(const StorageData& owned); // doesn't check for free slots
int WhyNotTaken(const StorageData& stored);
bool HasRoomFor(const StorageData& owned);

} // namespace StorageLists

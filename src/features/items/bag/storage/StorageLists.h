#pragma once
#include "features/items/bag/storage/StorageDataManager.h"

/// What the two halves of the storage window list, and what may go from one to the other.
namespace StorageLists {

enum class StoredOrder : int { GET, TYPE };
enum class OwnedOrder : int { GET, TIER, TYPE };

std::vector<StorageData> Stored(StorageDataManager::Kind kind, StoredOrder order);
std::vector<StorageData> Owned(StorageDataManager::Kind kind, OwnedOrder order); // worn things first

// These are 0, or the text that says why not.
int WhyNotStored(const StorageData& owned); // whatever room there is
int WhyNotTaken(const StorageData& stored);
bool HasRoomFor(const StorageData& owned);

} // namespace StorageLists

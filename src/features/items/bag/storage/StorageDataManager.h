#pragma once
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

class UserItemData;
class UserPetData;

/// An item or a pet that is in the storage, or could be stored.
struct StorageData {
    int64_t s_no = 0;
    std::shared_ptr<UserItemData> charItem;
    std::shared_ptr<UserPetData> userPet;
    /// Items and pets may have the same serial number.
    bool IsSame(const StorageData& other) const { return s_no == other.s_no && !charItem == !other.charItem; }
};

/// The storage that all heroes of the account share, as of the last reply. When the reply to Put or Take arrives, the
/// storage and the hero's own things are updated, even if the window has closed.
class StorageDataManager : public SingletonGameObject<StorageDataManager> {
public:
    enum Kind : int { All, Items, Pets };
    using Done = std::function<void()>; // called only if successful

    void REQUEST_STORAGE_LIST(Done afterWork);
    void Put(const StorageData& entry, Done done); // ignored while an earlier Put or Take waits for its reply
    void Take(const StorageData& entry, Done done);
    void STORAGE_EXPAND(Done done);

    std::vector<StorageData> GetStorageData(Kind kind) const; // sorted by serial number
    static int GetStorageSize();
    static bool IsMax();
    static int GetStorageExpandPrice(); // price of the next slots, in diamonds

private:
    void Store(StorageData entry);
    void Remove(const StorageData& entry);
    PerAccount<std::vector<StorageData>> lStorageData;
    RequestGuard listGuard, guard;
    Done afterList; // callback of the latest REQUEST_STORAGE_LIST
};

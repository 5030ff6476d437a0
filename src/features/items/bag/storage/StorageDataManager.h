#pragma once
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

class UserItemData;
class UserPetData;

/// An item or a pet that is in the storage, or could go there.
struct StorageData {
    int64_t s_no = 0;
    std::shared_ptr<UserItemData> charItem;
    std::shared_ptr<UserPetData> userPet;
    /// Items and pets are numbered apart.
    bool IsSame(const StorageData& other) const { return s_no == other.s_no && !charItem == !other.charItem; }
};

/// What the account's characters have stored together, as the server last told it. A move changes both sides when its
/// answer comes, whatever has become of the window.
class StorageDataManager : public SingletonGameObject<StorageDataManager> {
public:
    enum Kind : int { All, Items, Pets };
    using Done = std::function<void()>; // only after a success

    void REQUEST_STORAGE_LIST(Done afterWork);
    void Put(const StorageData& entry, Done done); // while another move is under way, these do nothing
    void Take(const StorageData& entry, Done done);
    void STORAGE_EXPAND(Done done);

    std::vector<StorageData> GetStorageData(Kind kind) const; // by serial number
    static int GetStorageSize();
    static bool IsMax();
    static int GetStorageExpandPrice(); // in diamonds, for the next slots

private:
    void Store(StorageData entry);
    void Remove(const StorageData& entry);
    PerAccount<std::vector<StorageData>> lStorageData;
    RequestGuard listGuard, guard;
    Done afterList; // the latest window's
};

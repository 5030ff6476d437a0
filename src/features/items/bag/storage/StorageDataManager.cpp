/*
 * Keeps a local copy of the account's storage and changes it when the server replies, not when a
 * request is sent. Put and Take move a thing between this copy and the hero's bag or the account's
 * pets, using the serial numbers and counts from the reply. They share one guard with
 * STORAGE_EXPAND, while the list request has its own. Store and Remove keep at most one entry for
 * each serial number and sort of thing.
 */
#include "features/items/bag/storage/StorageDataManager.h"

#include "ground/data/tables/constants/BasisType.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

using Item = std::shared_ptr<UserItemData>;
using Pet = std::shared_ptr<UserPetData>;

// The list, put and take replies all carry their records in a list under the key 1.
static std::vector<Record> Moved(const Record& reply) { return RecordReader("the storage", *reply).Objects("1"); }
static std::function<void(const RequestGuard::Answer&)> OnSuccess(StorageDataManager::Done done) {
    return [done = std::move(done)](const RequestGuard::Answer& answer) {
        if (answer && done) done();
    };
}

// Size.

int StorageDataManager::GetStorageSize() {
    return BasisType::STORAGE_DEFAULT_SLOT->GetInt() + AccountDataManager::Instance()->StorageCount;
}
bool StorageDataManager::IsMax() { return GetStorageSize() >= BasisType::STORAGE_MAX_SLOT->GetInt(); }

int StorageDataManager::GetStorageExpandPrice() {
    // At least 1, because the next line divides by it.
    const int step = std::max(1, BasisType::STORAGE_EXPAND_INCREAD_SLOT->GetInt());
    // Counts the whole steps bought so far, and each raises the price. With steps of 5 slots, 10
    // extra slots make 2 steps; at a base of 100 and a rise of 50, the next step costs 200, unless
    // the maximum is lower.
    const int bought = AccountDataManager::Instance()->StorageCount / step;
    const int price =
        BasisType::STORAGE_EXPAND_DIA->GetInt() + bought * BasisType::STORAGE_EXPAND_INCREAD_DIA_2->GetInt();
    return std::min(price, BasisType::STORAGE_EXPAND_INCREAD_DIA_1->GetInt()); // maximum price
}

void StorageDataManager::STORAGE_EXPAND(Done done) {
    const auto grown = [](const Record& reply) {
        const auto account = AccountDataManager::Instance();
        const RecordReader read("the storage's size", *reply);
        // Deducts the amount that the reply names, not the price computed here.
        DeductPrice(PayType::DIA, read.Get<int>("3"));
        // The reply gives the total size, but StorageCount holds only the slots beyond the
        // default. A total of 60 with a default of 50 is stored as 10.
        account->StorageCount =
            static_cast<int16_t>(read.Get<int16_t>("2") - BasisType::STORAGE_DEFAULT_SLOT->GetInt());
    };
    guard.Ask(Protocol::STORAGE_EXPAND, Keys({}), grown, OnSuccess(std::move(done)));
}

// Contents.

std::vector<StorageData> StorageDataManager::GetStorageData(Kind kind) const {
    // Works on a copy, so callers can sort or filter the result without changing the storage.
    std::vector<StorageData> entries = lStorageData;
    std::erase_if(entries, [kind](const StorageData& each) {
        return (kind == Items && !each.charItem) || (kind == Pets && !each.userPet);
    });
    std::ranges::sort(entries, {}, &StorageData::s_no);
    return entries;
}

void StorageDataManager::Remove(const StorageData& entry) {
    std::erase_if(*lStorageData, [&](const StorageData& each) { return each.IsSame(entry); });
}

// Replaces an entry with the same serial number. When a stored stack grows, its new count thus
// takes the place of the old one instead of appearing beside it.
void StorageDataManager::Store(StorageData entry) {
    Remove(entry);
    lStorageData->push_back(std::move(entry));
}

void StorageDataManager::REQUEST_STORAGE_LIST(Done afterWork) {
    // Kept in a field rather than in the request, so that if another call comes before the reply,
    // its callback is the one that runs.
    afterList = std::move(afterWork);
    const auto come = [this](const Record& reply) {
        constexpr uint8_t item = 1, pet = 2;
        lStorageData->clear();
        for (const Record& record : Moved(reply)) {
            // Each record says under the key 9 whether it is an item or a pet. Records of another
            // kind are skipped.
            const uint8_t kind = RecordReader("the storage", *record).Get<uint8_t>("9");
            if (kind == item) {
                const auto stored = std::make_shared<UserItemData>(record);
                Store({stored->m_nNo, stored, nullptr});
            } else if (kind == pet) {
                const auto stored = std::make_shared<UserPetData>(*record, E_PETDATA_INIT_TYPE::ReadMix);
                Store({stored->m_nSeq, nullptr, stored});
            }
        }
    };
    listGuard.Ask(Protocol::REQUEST_STORAGE_LIST, Keys({}), come, OnSuccess([this] {
                      // Calls a copy, because the callback may request the list again and so
                      // replace afterList while it runs.
                      if (const Done done = afterList) done();
                  }));
}

// Moving things.

static Item StoredAs(const UserItemData& item, const GSObject& record) {
    // The clone leaves the bag's object unchanged. Only the serial number and the count come from
    // the reply; the rest is taken from the item that was put in.
    const Item stored = item.Clone();
    const RecordReader read("a stored item", record);
    stored->m_nNo = read.Get<int64_t>("1");
    stored->m_nItemCount = read.Get<int16_t>("2");
    return stored;
}

/// A stack may be in the reply twice, if it grew: use the larger count.
static void TakeIntoBag(const std::vector<Record>& records) {
    auto& bag = OwnData().CharItemInfo;
    std::map<int64_t, Item> gained;
    for (const Record& record : records) {
        const auto item = std::make_shared<UserItemData>(record);
        // Starts out null for a new serial number. If the reply holds serial 7 with counts of 40
        // and then 60, the 60 wins, in either order.
        Item& known = gained[item->m_nNo];
        if (!known || known->m_nItemCount < item->m_nItemCount) known = item;
    }
    for (const auto& [serial, item] : gained) {
        const auto owned = bag.GetUserItemByTempKey(serial);
        if (!owned) bag.TakeItem(item);
        else {
            // A stack that the bag already has is updated in place with the new total; adding the
            // gained amount to it would count the old part twice.
            owned->m_nItemCount = item->m_nItemCount;
            bag.OnAddItem(owned->m_nItemId(), serial);
        }
    }
}

void StorageDataManager::Put(const StorageData& entry, Done done) {
    // Captures the entry by value, since the caller's reference may be gone when the reply
    // arrives.
    const auto put = [this, entry](const Record& reply) {
        const auto& [serial, item, pet] = entry;
        for (const Record& record : Moved(reply)) {
            if (item) {
                const Item stored = StoredAs(*item, *record);
                Store({stored->m_nNo, stored, nullptr});
            } else {
                const Pet stored = pet->Clone();
                stored->m_nSeq = record->GetLong("1");
                Store({stored->m_nSeq, nullptr, stored});
            }
        }
        if (item) OwnData().CharItemInfo.RemoveUserItemData(item);
        else AccountDataManager::Instance()->AccountPet().DeletePet(pet, true);
    };
    guard.Ask(entry.charItem ? Protocol::REQUEST_STORAGE_PUT_ITEM : Protocol::REQUEST_STORAGE_PUT_PET,
              Keys({{"1", std::vector{entry.s_no}}}), put, OnSuccess(std::move(done)));
}

void StorageDataManager::Take(const StorageData& entry, Done done) {
    const auto taken = [this, entry](const Record& reply) {
        if (entry.charItem) TakeIntoBag(Moved(reply));
        else
            for (const Record& record : Moved(reply))
                AccountDataManager::Instance()->AccountPet().AddUserPetData(
                    std::make_shared<UserPetData>(*record, E_PETDATA_INIT_TYPE::ReadByte));
        // Done for items and pets alike, and by the serial number the thing had in the storage,
        // which may differ from the one in the reply.
        Remove(entry);
    };
    guard.Ask(entry.charItem ? Protocol::REQUEST_STORAGE_GET_ITEM : Protocol::REQUEST_STORAGE_GET_PET,
              Keys({{"1", std::vector{entry.s_no}}}), taken, OnSuccess(std::move(done)));
}

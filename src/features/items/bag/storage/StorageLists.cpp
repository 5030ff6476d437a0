/*
 * Builds the sorted contents of both halves of the storage window and decides whether a thing may
 * cross over. Sorting turns each entry into a Rank, an array compared number by number from the
 * left, in which a value is negated where larger ones should come first. The checks read the
 * current storage, bag and pets and change nothing, so their answers hold only until the next
 * change.
 */
#include "features/items/bag/storage/StorageLists.h"

#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/RefusalTexts.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharSimpleInfo.h"

using Entries = std::vector<StorageData>;
using Rank = std::array<int64_t, 5>; // lowest first

static constexpr int WornText = 260465, LockedText = 260466, NeverText = 263988, EquippedPetText = 260475,
                     LockedPetText = 260476;

// A higher order gives a lower number and so comes first: order 3 gives -3, order 1 gives -1.
// Things without a tier get 1 and follow all tiers whose order is 0 or more.
static int64_t Rarity(const Tier* tier) { return tier ? -tier->Order() : 1; }

// Pets come before items. Among pets the higher grade leads, as -5 is less than -3; items go by
// type first and by grade within it.
static Rank StoredByType(const StorageData& entry) {
    if (entry.userPet) return {0, -entry.userPet->m_PetData()->m_nGrade, entry.userPet->m_nId};
    const ItemGameData& kind = *entry.charItem->m_Data;
    return {1, static_cast<int64_t>(kind.m_eItemBaseType), -kind.m_nItemGrade, kind.m_nId};
}

Entries StorageLists::Stored(StorageDataManager::Kind kind, StoredOrder order) {
    Entries entries = StorageDataManager::Instance()->GetStorageData(kind);
    // The entries arrive sorted by serial number, and the stable sort keeps that order among
    // things of equal rank.
    if (order == StoredOrder::TYPE) std::ranges::stable_sort(entries, {}, StoredByType);
    return entries;
}

static Rank OwnedBy(StorageLists::OwnedOrder order, const StorageData& entry) {
    using enum StorageLists::OwnedOrder;
    // The first number outranks the chosen order, which keeps equipped items on top in all three.
    // The serial number at the end settles ties; when sorting by type, pets with higher serial
    // numbers lead, but items with lower ones.
    const auto ranked = [&](int64_t first, const Tier* tier, int grade, int type) -> Rank {
        if (order == GET) return {first, entry.s_no};
        if (order == TIER) return {first, Rarity(tier), -grade, -type, entry.s_no};
        return {first, -type, Rarity(tier), -grade, entry.userPet ? -entry.s_no : entry.s_no};
    };
    if (const auto& item = entry.charItem)
        return ranked(!item->IsEquipped(), item->m_Data->Tier, item->m_Data->m_nItemGrade, item->m_Data->m_nItemType);
    const PetGameData& kind = *entry.userPet->m_PetData();
    // Pets all get 0 here, because OwnedPets has already put the carried ones in front.
    return ranked(0, kind.Tier, kind.m_nGrade, kind.m_nWeaponType);
}

/// This hero's pets first, then those that the other heroes carry, then the rest.
static Entries OwnedPets(StorageLists::OwnedOrder order) {
    AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
    Entries entries, free;
    const auto add = [](Entries& to, const AccountPetInfo::Pets& from) {
        for (const auto& pet : from) to.push_back({pet->m_nSeq, nullptr, pet});
    };
    add(entries, pets.CurrentUserPetEquipDataList());
    // This hero is skipped, since the line above has added those pets already. The pets that
    // heroes carry stay in the order of their lists; the chosen order affects only the rest.
    for (const auto& character : AccountDataManager::Instance()->OwnCharterList())
        if (!IsOwnCharacter(character->cid)) add(entries, pets.GetEquipPetListByCID(character->cid));
    add(free, pets.UserPetList);
    std::ranges::sort(free, {}, [order](const StorageData& each) { return OwnedBy(order, each); });
    std::ranges::copy(free, std::back_inserter(entries));
    return entries;
}

Entries StorageLists::Owned(StorageDataManager::Kind kind, OwnedOrder order) {
    // Any kind but Pets gives items, so All doesn't mix the two here.
    if (kind == StorageDataManager::Pets) return OwnedPets(order);
    Entries entries;
    for (const auto& item : OwnData().CharItemInfo.UserItemList())
        if (item->m_Data) entries.push_back({item->m_nNo, item, nullptr});
    std::ranges::sort(entries, {}, [order](const StorageData& each) { return OwnedBy(order, each); });
    return entries;
}

// Gives only the first reason that applies, so an equipped thing that is also locked is reported
// as equipped.
int StorageLists::WhyNotStored(const StorageData& owned) {
    if (const auto& pet = owned.userPet)
        return pet->IsEquipped()         ? EquippedPetText
               : pet->IsUsedForHousing() ? RefusalTexts::PetInHouse
               : pet->IsLocked()         ? LockedPetText
                                         : 0;
    const UserItemData& item = *owned.charItem;
    return item.IsEquipped()             ? WornText
           : item.isLocked() == true     ? LockedText
           : !item.m_Data->EnableStorage ? NeverText
                                         : 0;
}

bool StorageLists::HasRoomFor(const StorageData& owned) {
    // Items and pets share the slots, so all kinds count.
    const Entries stored = StorageDataManager::Instance()->GetStorageData(StorageDataManager::All);
    if (std::ssize(stored) < StorageDataManager::GetStorageSize()) return true;
    const auto& item = owned.charItem;
    // A full storage can still take an item if its whole stack fits onto a single stored one. With
    // a maximum of 100 and 70 stored, 30 more fit but 31 don't; the stack isn't spread over
    // several. Pets need a free slot.
    return item && item->m_Data->m_nMaxCount != 1 && std::ranges::any_of(stored, [&](const StorageData& each) {
               return each.charItem && each.charItem->m_nItemId() == item->m_nItemId() &&
                      each.charItem->m_nItemCount + item->m_nItemCount <= item->m_Data->m_nMaxCount;
           });
}

int StorageLists::WhyNotTaken(const StorageData& stored) {
    if (stored.charItem) return OwnData().CharItemInfo.IsAvailTakeItem(stored.charItem) ? 0 : RefusalTexts::BagFull;
    // Pets that any of the heroes carry count too. The order doesn't matter for a count.
    return std::ssize(OwnedPets(OwnedOrder::GET)) < OwnData().TotalPetInvenSlotCount() ? 0 : RefusalTexts::NoRoomForPet;
}

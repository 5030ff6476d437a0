/*
 * Collects the items and pets that a player may sell in bulk, prices them and puts their serial
 * numbers in selling order. Items and pets share the Goods pointer type, so the pricing and
 * ordering functions find out by dynamic cast which of the two they hold.
 */
#include "features/shop/sale/SaleCandidates.h"

#include "features/shop/npc/ItemShopServices.h"
#include "features/shop/sale/PetShopServices.h"
#include "game/guild/GuildActivities.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/CommonUtilItems.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

std::vector<SaleCandidates::Goods> SaleCandidates::Items() {
    std::vector<std::shared_ptr<UserItemData>> items = OwnData().CharItemInfo.UserItemList();
    std::erase_if(items, [](const auto& item) {
        // Items without table data must go first, because the checks and the sort below
        // dereference m_Data.
        if (!item->m_Data || item->IsEquipped() || item->isLocked() != false) return true;
        // A nonzero m_nEnableSell removes an item that can't be equipped; for equipable items the
        // value is ignored.
        return !item->IsEquipable() && item->m_Data->m_nEnableSell != 0;
    });
    const auto kind = [](const UserItemData& item) { return item.IsCostume() ? 2 : item.IsEquipment() ? 1 : 0; };
    std::ranges::stable_sort(items, [&](const auto& a, const auto& b) {
        // Grades are negated so that higher ones come first within a kind. Equipment of grade 5
        // gives (1, -5) and precedes grade 3 with (1, -3), while a costume (2, -9) still comes
        // after both.
        return std::pair(kind(*a), -a->m_Data->m_nItemGrade) < std::pair(kind(*b), -b->m_Data->m_nItemGrade);
    });
    return {items.begin(), items.end()};
}

std::vector<SaleCandidates::Goods> SaleCandidates::Pets() {
    std::vector<std::shared_ptr<UserPetData>> pets;
    for (const auto& pet : AccountDataManager::Instance()->AccountPet().UserPetList)
        if (pet->m_PetData() && !pet->IsLocked()) pets.push_back(pet);
    std::ranges::stable_sort(
        pets, [](const auto& a, const auto& b) { return a->m_PetData()->m_nGrade > b->m_PetData()->m_nGrade; });
    return {pets.begin(), pets.end()};
}

static int BasePrice(const IOrvaneGoods& goods) {
    // An item's price covers its whole stack: 3 pieces at 50 give 150. Goods without table data
    // count as 0.
    if (const auto* item = dynamic_cast<const UserItemData*>(&goods); item && item->m_Data)
        return item->m_Data->m_nSellPrice * item->Pieces();
    const auto* pet = dynamic_cast<const UserPetData*>(&goods);
    return pet && pet->m_PetData() ? pet->m_PetData()->m_nSellPrice : 0;
}

int64_t SaleCandidates::PriceOf(const std::vector<Goods>& goods, bool inTown) {
    int64_t total = 0;
    // The town bonus is applied to each entry, not to the sum, and the total is 64 bits wide so
    // that many entries can't overflow an int.
    for (const Goods& each : goods) total += CommonUtil::GetTotalSellPrice(BasePrice(*each), inTown);
    return total;
}

std::vector<int64_t> SaleCandidates::InOrderOfSale(const std::vector<Goods>& goods) {
    std::vector<std::shared_ptr<UserItemData>> items;
    std::vector<std::shared_ptr<UserPetData>> pets;
    for (const Goods& each : goods) {
        if (const auto item = std::dynamic_pointer_cast<UserItemData>(each)) items.push_back(item);
        if (const auto pet = std::dynamic_pointer_cast<UserPetData>(each)) pets.push_back(pet);
    }
    // Items and pets are sorted separately by their own shop rules, so in a mixed list all items
    // precede all pets.
    ItemShopSellService::Sort(items);
    PetShopSellService::Sort(pets);
    std::vector<int64_t> serials;
    for (const auto& item : items) serials.push_back(item->m_nNo);
    for (const auto& pet : pets) serials.push_back(pet->m_nSeq);
    return serials;
}

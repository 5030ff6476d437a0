/*
 * Sells pets by serial number and updates the account when the server confirms. Both selling calls
 * go through SellPets, which removes the pets and adds the gold from the reply; a sale to an NPC
 * also sends the NPC's number.
 */
#include "features/shop/sale/PetShopServices.h"

#include "game/Window.h"
#include "ground/net/Protocol.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

static PerRun<RequestGuard> sellingPets; // independent of the windows

static void SellPets(const std::vector<int64_t>& serials, const Record& payload, TradeAnswer then) {
    const auto sold = [serials](const Record& reply) {
        const RecordReader read("sale", *reply);
        // Without the gold field nothing is booked, and the pets stay in the account.
        if (!read.Has("1")) return;
        const int gold = read.Get<int>("1");
        AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
        // Pets that have left the account in the meantime are skipped. DeletePetFinished runs once
        // after the loop, not per pet.
        for (const int64_t serial : serials)
            if (const auto pet = pets.GetPetBySeq(serial)) pets.DeletePet(pet, true);
        if (!serials.empty()) pets.DeletePetFinished();
        ItemShopSellService::TakeGold(gold);
    };
    sellingPets->Ask(Protocol::REQUEST_PET_SELL, payload, sold, std::move(then));
}

void PetShopSellService::SellPetToNPC(const std::vector<int64_t>& petNoList, int npcNo, TradeAnswer then) {
    SellPets(petNoList, Keys({{"1", petNoList}, {"2", npcNo}}), std::move(then));
}

void PetShopSellService::SellPet(const std::vector<int64_t>& petNoList, TradeAnswer then) {
    SellPets(petNoList, Keys({{"1", petNoList}}), std::move(then));
}

void PetShopSellService::Sort(std::vector<std::shared_ptr<UserPetData>>& pets) {
    std::ranges::sort(pets, [](const auto& a, const auto& b) { return a->CompareTo(b.get()) < 0; });
}

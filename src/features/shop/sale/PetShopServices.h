#pragma once
#include "features/shop/npc/ShopReBuyService.h"

class UserPetData;

/// Sells pets, like ItemShopSellService for items.
namespace PetShopSellService {

void SellPetToNPC(const std::vector<int64_t>& petNoList, int npcNo, TradeAnswer then);
void SellPet(const std::vector<int64_t>& petNoList, TradeAnswer then); // from the pet window
/// By grade (highest first), then by serial number.
void Sort(std::vector<std::shared_ptr<UserPetData>>& pets);

} // namespace PetShopSellService

struct PetShopReBuyService : ShopReBuyService {
    PetShopReBuyService() : ShopReBuyService(E_GIFT_TYPE::PET) {}
};

#include "features/gacha/info/GachaBooks.h"

#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/requests/PetInfoPopup.h"
#include "user/requests/Window_ItemBook_Detail.h"

void GachaBooks::Open(const GiftData& gift) {
    if (gift.Kind() == E_GIFT_TYPE::ITEM) {
        if (const auto* item = ItemDataManager::Instance()->GetItemData(gift.gift, [] {}))
            OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(item, false));
    } else if (gift.Kind() == E_GIFT_TYPE::PET) {
        if (const auto* pet = PetDataManager::Instance()->GetPetDataByID(gift.gift)) PetInfoPopup::Open(*pet);
    }
}

/*
 * Turns an owned item, pet or piece of furniture, or a reward to choose from, into one uniform
 * object with the name, price limits, count and number that a listing needs. The constructors also
 * pick a slotViewData that suits the goods, and the slot getters in the header forward to it.
 * Owned goods stay linked to their source object, so UpdateData can read an item's stack size
 * again later.
 */
#include "features/market/data/ExchangableItem.h"

#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/UserPetSlot.h"

using enum E_GIFT_TYPE;

// Used until a real view is set, and kept when a reward's ID isn't found, so that the forwarding
// getters have an object to call.
static const auto Nothing = std::make_shared<ISlotShowableData>();

ExchangableItem::ExchangableItem(std::shared_ptr<UserItemData> owned) : slotViewData(Nothing) {
    Wrap(std::move(owned));
}
ExchangableItem::ExchangableItem(std::shared_ptr<UserPetData> owned) : slotViewData(Nothing) { Wrap(std::move(owned)); }

void ExchangableItem::Wrap(std::shared_ptr<UserItemData> owned) {
    item = std::move(owned);
    ItemType = ITEM;
    Seq = item->m_nNo;
    MinCount = 1;
    // A stack of 30 gives 30; a thing that isn't countable gives 0.
    MaxCount = item->IsCountable() ? item->m_nItemCount : 0;
    isLocked = item->isLocked() == true;
    slotViewData = std::make_shared<UserItemSlot>(item);
    UpdateData();
    if (const ItemGameData* kind = item->m_Data) {
        Name = kind->m_strName;
        MaxPrice = kind->m_max_pay;
        MinPrice = kind->m_min_pay;
    }
}

void ExchangableItem::Wrap(std::shared_ptr<UserPetData> owned) {
    pet = std::move(owned);
    ItemType = PET;
    Seq = pet->m_nSeq;
    isLocked = pet->IsLocked();
    slotViewData = std::make_shared<UserPetSlot>(pet);
    if (const PetGameData* kind = pet->m_PetData()) {
        Name = kind->m_strName;
        MaxPrice = kind->m_nMaxPay;
        MinPrice = kind->m_nMinPay;
    }
}

ExchangableItem::ExchangableItem(std::shared_ptr<FurnitureInvenData> owned)
    : furniture(std::move(owned)), slotViewData(Nothing) {
    ItemType = FURNI_ITEM;
    Seq = furniture->seq;
    slotViewData = std::make_shared<BasicFurniture>(furniture, false, true);
    if (const FurniData* kind = furniture->furniData) {
        Name = kind->furni_name();
        MaxPrice = kind->m_max_pay;
        MinPrice = kind->m_min_pay;
    }
}

ExchangableItem::ExchangableItem(const GiftData& choice) : slotViewData(Nothing) {
    if (choice.Kind() == ITEM) {
        if (const ItemGameData* kind = ItemDataManager::Instance()->GetItemData(choice.gift))
            Wrap(std::make_shared<UserItemData>(kind));
    } else if (choice.Kind() == PET) {
        if (const PetGameData* kind = PetDataManager::Instance()->GetPetDataByID(choice.gift))
            Wrap(std::make_shared<UserPetData>(0, *kind));
    } else if (choice.Kind() == FURNI_ITEM) {
        // Only the view is set here, so Name stays empty and the price limits stay 0, unlike for
        // items and pets.
        if (const FurniData* kind = HousingDataManager::Instance()->GetFurniDataByID(choice.gift))
            slotViewData = std::make_shared<BasicFurniture>(*kind, true, true);
    }
    // These come after Wrap, which took the number and count from the object just made; for a
    // reward, Seq is its table ID.
    ItemType = choice.Kind();
    Seq = choice.gift;
    Count = 1;
}

void ExchangableItem::UpdateData() {
    // Pets and furniture have no stack, so their Count stays 1.
    if (item) Count = item->IsCountable() ? item->m_nItemCount : 1;
}

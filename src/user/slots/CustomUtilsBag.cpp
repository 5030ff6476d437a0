#include "user/slots/CustomUtilsBag.h"

#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/house/AccountHouseInfo.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/MaterialSlotViewStrategy.h"

using OwnedItems = CharacterItemInfo::Items;

/// Pets that other characters have equipped don't occupy a slot.
static int FreePetSlots() {
    AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
    return OwnData().TotalPetInvenSlotCount() -
           static_cast<int>(pets.UserPetList.size() + pets.CurrentUserPetEquipDataList().size());
}

bool CustomUtils::CheckInventoryCanReceiveReward(const QuestData* questData, std::function<void()> failAction) {
    const std::vector<GiftData> rewards = questData->GetRewards();
    const auto items = std::ranges::count(rewards, E_GIFT_TYPE::ITEM, &GiftData::Kind);
    const auto pets = std::ranges::count(rewards, E_GIFT_TYPE::PET, &GiftData::Kind);
    if ((!items || items <= OwnData().EmptyInventorySlotCount()) && (!pets || pets <= FreePetSlots())) return true;
    OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForIt, std::move(failAction));
    return false;
}

static int FreePlaces(E_GIFT_TYPE kind) {
    const auto house = AccountDataManager::Instance()->AccountHouse;
    switch (kind) {
    case E_GIFT_TYPE::ITEM: return OwnData().EmptyInventorySlotCount();
    case E_GIFT_TYPE::PET: return OwnData().EmptyPetInvenSlotCount();
    case E_GIFT_TYPE::FURNI_ITEM: return house ? house->RemainInvenCount() : 0;
    default: return std::numeric_limits<int>::max();
    }
}

bool CustomUtils::HasRoomFor(E_GIFT_TYPE kind, int count) {
    if (FreePlaces(kind) >= count) return true;
    OrvaneUIManager::YesPopup(kind == E_GIFT_TYPE::PET ? RefusalTexts::NoRoomForPet : RefusalTexts::BagFull);
    return false;
}

CustomUtils::GatheredMats CustomUtils::GetMatsFromInven(const std::vector<MakeData::MaterialInfo>& materials,
                                                        const OwnedItems& ignoreItems,
                                                        const std::vector<Ref<CommonSlot>>& materialSlots) {
    GatheredMats mats;
    for (size_t i = 0; i < materials.size(); i++) {
        const auto* shown = dynamic_cast<const MaterialSlotViewStrategy*>(materialSlots.at(i)->m_ShowableData.get());
        const auto* info = shown ? std::any_cast<std::shared_ptr<IMatSlotInfo>>(&shown->UserCustomValue) : nullptr;
        if (!info) throw ArgumentError("A slot shows no material", "materialSlots");
        const IMatSlotInfo& material = **info;
        if (material.IsGroup()) {
            if (const auto chosen = material.SelectedItem()) mats.poolItemKeys[material.Index()] = chosen->m_nNo;
            else mats.result = false;
            continue;
        }
        int remaining = material.RequireCount();
        for (const auto& stack : OwnData().CharItemInfo.GetUserItem(material.ItemID(), remaining, ignoreItems)) {
            mats.tempKeys.push_back(stack->m_nNo);
            remaining -= mats.counts.emplace_back(std::min<int>(remaining, stack->Pieces()));
        }
        if (remaining > 0) mats.result = false;
    }
    return mats;
}

bool CustomUtils::CheckCanCraftFinally(const MakeData& recipe, int count) {
    const CharacterItemInfo& bag = OwnData().CharItemInfo;
    OwnedItems kept = bag.UserItemList();
    std::erase_if(kept, [](const auto& item) { return !item->IsEquipped() && item->isLocked() != true; });
    return std::ranges::all_of(recipe.materialInfos, [&](const MakeData::MaterialInfo& material) {
        return bag.GetUserItemCount(material.itemID, kept) >= int64_t{count} * material.requiredCount;
    });
}

OwnedItems CustomUtils::FilterUserItem(OwnedItems items, const std::vector<const ItemType*>& types) {
    std::erase_if(items, [&](const auto& item) {
        return !item->m_Data || !std::ranges::count(types, item->m_Data->m_eItemType());
    });
    return items;
}

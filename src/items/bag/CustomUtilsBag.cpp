#include "items/bag/CustomUtilsBag.h"

#include "character/player/CharacterManager.h"
#include "data/tables/quests/QuestData.h"
#include "data/texts/cText.h"
#include "data/user/account/AccountDataManager.h"
#include "data/user/items/UserItemData.h"
#include "data/user/pets/AccountPetInfo.h"
#include "ui/framework/manager/OrvaneUIManager.h"
#include "ui/widgets/slots/CommonSlot.h"
#include "ui/widgets/slots/MaterialSlotViewStrategy.h"

using Items = CharacterItemInfo::Items;

static UserCharacterData& Own() {
    const auto character = CharacterManager::Instance()->CurrentUserCharacterData();
    if (!character) throw AbsentError("no character is being played");
    return *character;
}

/// The pets that other characters have with them take no room here.
static int FreePetSlots() {
    AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
    return Own().TotalPetInvenSlotCount() -
           static_cast<int>(pets.UserPetList.size() + pets.CurrentUserPetEquipDataList().size());
}

bool CustomUtils::CheckInventoryCanReceiveReward(const QuestData* questData, std::function<void()> failAction) {
    const std::vector<GiftData> rewards = questData->GetRewards();
    const auto items = std::ranges::count(rewards, E_GIFT_TYPE::ITEM, &GiftData::Kind);
    const auto pets = std::ranges::count(rewards, E_GIFT_TYPE::PET, &GiftData::Kind);
    if ((!items || items <= Own().EmptyInventorySlotCount()) && (!pets || pets <= FreePetSlots())) return true;
    OrvaneUIManager::YesPopup(cText::GetText(260373), std::move(failAction));
    return false;
}

CustomUtils::GatheredMats CustomUtils::GetMatsFromInven(const std::vector<MakeData::MaterialInfo>& materials,
                                                        const Items& ignoreItems,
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
        for (const auto& stack : Own().CharItemInfo.GetUserItem(material.ItemID(), remaining, ignoreItems)) {
            mats.tempKeys.push_back(stack->m_nNo);
            remaining -= mats.counts.emplace_back(std::min<int>(remaining, stack->m_nItemCount));
        }
        if (remaining > 0) mats.result = false;
    }
    return mats;
}

bool CustomUtils::CheckCanCraftFinally(const MakeData& recipe, int count) {
    const CharacterItemInfo& bag = Own().CharItemInfo;
    Items kept = bag.UserItemList();
    std::erase_if(kept, [](const auto& item) { return !item->IsEquipped() && item->isLocked() != true; });
    return std::ranges::all_of(recipe.materialInfos, [&](const MakeData::MaterialInfo& material) {
        return bag.GetUserItemCount(material.itemID, kept) >= int64_t{count} * material.requiredCount;
    });
}

Items CustomUtils::FilterUserItem(Items items, const std::vector<const ItemType*>& types) {
    std::erase_if(items, [&](const auto& item) {
        return !item->m_Data || !std::ranges::count(types, item->m_Data->m_eItemType());
    });
    return items;
}

#include "features/items/improve/CostHelper.h"

#include "features/items/improve/ItemPrices.h"
#include "game/guild/GuildManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/items/UserItemData.h"
#include "user/pets/PetGrowthFormulas.h"
#include "user/pets/UserPetData.h"

#include <functional>

static bool HasFlatPrices() {
    using enum ProjectType;
    return Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Pollworth_TW, Pollworth_TW_WebShop);
}

static int NoPrice() {
    OrvaneUIManager::DebugBreakPopup("Cannot find pet grade data");
    return CostHelper::Unaffordable;
}

static const PetGradeData* PricesOf(int grade) { return PetDataManager::Instance()->GetPetGradeData(grade); }

template <class Price>
static int PriceOf(const UserItemData& item, Price price) {
    const ItemGameData* data = item.m_Data;
    const PetGradeData* prices = data ? PricesOf(data->m_nItemGrade) : nullptr;
    if (!prices) return NoPrice();
    const auto kind = data->m_bIsSoul ? ItemPrices::Soul : data->isValkyrie ? ItemPrices::Valkyrie : ItemPrices::Normal;
    return price(
        ItemPrices{HasFlatPrices(), *prices, kind, data->ItemLevel, item.m_nEnchantCount, item.m_nGrindingCount});
}

int CostHelper::ItemEnchantCost(const UserItemData& item, int materialCount) {
    return PriceOf(item, [=](const ItemPrices& prices) { return prices.Enchant(materialCount); });
}

int CostHelper::ItemUpgradeCost(const UserItemData& item) { return PriceOf(item, std::mem_fn(&ItemPrices::Upgrade)); }

int CostHelper::ItemGrindingCost(const UserItemData& item) {
    return PriceOf(item, [](const ItemPrices& prices) {
        return GuildManager::Instance()->GetApplyGrindingPrice(prices.Grinding());
    });
}

int CostHelper::PetLevelupCost(const UserPetData& pet, int materialCount) {
    const PetGameData* kind = pet.m_PetData();
    const PetGradeData* prices = kind ? PricesOf(kind->m_nGrade) : nullptr;
    if (!kind || (!prices && !HasFlatPrices())) return NoPrice();
    return PetGrowth::LevelUpPrice(HasFlatPrices(), prices, kind->m_nGrade, pet.m_nLevel(), materialCount);
}

int CostHelper::PetSkillupCost(const UserPetData& pet, int materialCount) {
    const PetGameData* kind = pet.m_PetData();
    const PetGradeData* prices = kind ? PricesOf(kind->m_nGrade) : nullptr;
    if (!prices && !HasFlatPrices()) return NoPrice();
    return PetGrowth::SkillUpPrice(HasFlatPrices(), prices, pet.m_nSkillLevel(), materialCount);
}

int CostHelper::PetTransendenceCost(const UserPetData& pet) {
    const PetGameData* kind = pet.m_PetData();
    const PetGradeData* prices =
        kind ? PricesOf(HasFlatPrices() ? kind->m_nGrade : pet.m_nTransendenceCount()) : nullptr;
    return prices ? prices->pet_super_upgrade_price : NoPrice();
}

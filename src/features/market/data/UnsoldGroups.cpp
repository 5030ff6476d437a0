// Groups without current offers. They are listed too, so that players can bookmark them.
#include "engine/Text.h"
#include "features/market/data/ExchangeUIModel.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"

#include <set>

using enum E_GIFT_TYPE;
using Items = ItemDataManager::ItemList;

static constexpr uint8_t EverySubType = FirstSearchMetaData::EverySubType, OtherItems = 29;

// The subtype is looked at before the detail type. With EverySubType and a detail type other than
// the three below, the list stays empty.
static Items ItemsOf(const FirstSearchMetaData& query) {
    const ItemDataManager& all = *ItemDataManager::Instance();
    Items items;
    // Must come before the lookup by subtype, which would take 29 for an item base type.
    if (query.subType == OtherItems) {
        items = all.GetEtcItemList();
        std::erase_if(items, [](const ItemGameData* item) { return !item->isTradable; });
    } else if (query.subType != EverySubType) {
        items = all.GetItemByType(ItemBaseType{query.subType});
    } else if (query.detailType == E_ITEM_DETAIL_TYPE::COSTUME) {
        items = all.GetCostumeItemList();
    } else if (query.detailType == E_ITEM_DETAIL_TYPE::ARMOR) {
        items = all.GetArmorList();
    } else if (query.detailType == E_ITEM_DETAIL_TYPE::WEAPON) {
        items = all.GetWeaponList();
    }
    // `add` keeps the first matching item of each group, so this order decides where a group is
    // listed: items with m_bIsSoul last, then by level, then by id.
    std::ranges::sort(
        items, {}, [](const ItemGameData* item) { return std::tuple(item->m_bIsSoul, item->m_nLevel, item->m_nId); });
    return items;
}

std::vector<GroupData> ExchangeUIModel::AssembleDummyData(const FirstSearchMetaData& query) const {
    // Starting with 0 keeps entries with group id 0 out of the result.
    std::set<int> known{0};
    for (const auto& [number, page] : groups.All())
        for (const GroupData& group : page.rows) known.insert(group.groupID);
    std::vector<GroupData> unsold;
    // An empty name is found in every string, so it lets everything through.
    const std::string wanted = Text::ToLower(query.name);
    // The name is tested before the insert. Otherwise a first item that doesn't match would mark
    // its group as known, and a later item that does match would be dropped. The new row keeps
    // productCount 0 and no bookmark.
    const auto add = [&](const std::string& name, int group) {
        if (Text::ToLower(name).find(wanted) != std::string::npos && known.insert(group).second)
            unsold.push_back({group, query.productType});
    };
    const E_GIFT_TYPE kind{query.productType};
    if (kind == ITEM)
        for (const ItemGameData* item : ItemsOf(query)) add(item->m_strName, item->m_group_id);
    // Pets without m_MobData are skipped. A pet's subtype is the type of its weapon.
    if (kind == PET)
        for (const PetGameData* pet : PetDataManager::Instance()->GetAllPetDataList())
            if (pet->m_MobData && (query.subType == EverySubType || pet->m_nWeaponType == query.subType))
                add(pet->m_strName, pet->m_group_id);
    if (kind == FURNI_ITEM)
        for (const FurniData& furniture : HousingDataManager::Instance()->GetAllFurniList())
            if (query.subType == EverySubType || furniture.furni_layer == query.subType)
                add(furniture.furni_name(), furniture.m_group_id);
    return unsold;
}

// Each loop returns at its first pass, so the first entry of the group speaks for all of it. A
// group without entries gives an empty result, as does any other type.
std::optional<uint8_t> ExchangeUIModel::GetItemTypeByGroupId(uint8_t itemType, int groupId) {
    if (E_GIFT_TYPE{itemType} == ITEM)
        for (const ItemGameData* item : ItemDataManager::Instance()->GetItemListByGroupId(groupId))
            return static_cast<uint8_t>(item->m_eItemBaseType);
    if (E_GIFT_TYPE{itemType} == PET)
        for (const PetGameData& pet : PetDataManager::Instance()->GetPetDataByGroupId(groupId))
            return pet.m_nWeaponType;
    if (E_GIFT_TYPE{itemType} == FURNI_ITEM)
        for (const FurniData* furniture : HousingDataManager::Instance()->GetFurniListByGroupId(groupId))
            return static_cast<uint8_t>(furniture->furni_layer);
    return {};
}

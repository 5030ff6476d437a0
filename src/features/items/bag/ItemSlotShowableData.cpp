#include "features/items/bag/ItemSlotShowableData.h"

#include "ground/core/edition/Project.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/slots/CommonSlot.h"

std::shared_ptr<SpriteCollection> IconCollectionOf(const ItemGameData& item) {
    const auto windows = OrvaneUIManager::Instance();
    if (item.IsCostume()) return windows->CostumeCollectionData();
    const ItemType* type = item.m_eItemType();
    if (type && type->IsWeapon()) return windows->WeaponCollectionData();
    if (type && (type->IsDefence() || type->IsAccessory())) return windows->ArmorCollectionData();
    if (item.m_eItemBaseType == ItemBaseType::SOCIAL_MOTION) return windows->g_SocialMotionCollectionData();
    return windows->EtcCollectionData();
}

std::shared_ptr<ISlotShowableData> ItemSlotShowableData::GetSlotData(const ItemGameData* item) {
    return item ? std::make_shared<ItemSlotShowableData>(*item) : nullptr;
}

std::optional<std::string> ItemSlotShowableData::GetBackgroundStyle() const {
    return CommonSlot::GetBackgroundGradeString(item.m_nItemGrade);
}

std::string ItemSlotShowableData::GetGradeStyle() const {
    const bool plainHere = Project::currentType() == ProjectType::Halden_Japan &&
                           (item.IsCostume() || item.m_eItemBaseType == ItemBaseType::PET_EQUIP_ITEM);
    return plainHere || item.m_eItemBaseType == ItemBaseType::ITEM_ETC ? "" : item.Tier->SpriteName;
}

ISlotShowableData::Icon<int> ItemSlotShowableData::GetIconStyle() const {
    return {IconCollectionOf(item), item.m_bValidIconSpriteId() ? item.m_nIconSpriteId : 0};
}

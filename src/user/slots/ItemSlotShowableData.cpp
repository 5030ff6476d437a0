#include "user/slots/ItemSlotShowableData.h"

#include "ground/core/edition/Project.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/slots/CommonSlot.h"

std::shared_ptr<SpriteCollection> IconCollectionOf(const ItemGameData& item) {
    const auto windows = OrvaneUIManager::Instance();
    if (item.IsCostume()) return windows->CostumeCollectionData();
    const ItemType* type = item.m_eItemType();
    if (type && type->IsWeapon()) return windows->WeaponCollectionData();
    if (type && (type->IsDefence() || type->IsAccessory())) return windows->ArmorCollectionData();
    if (item.m_eItemBaseType == ItemBaseType::SOCIAL_MOTION) return windows->g_SocialMotionCollectionData();
    return windows->EtcCollectionData();
}

ISlotShowableData::Icon<int> IconOf(const ItemGameData& item) {
    return {IconCollectionOf(item), item.m_bValidIconSpriteId() ? item.m_nIconSpriteId : 0};
}

std::shared_ptr<ISlotShowableData> ItemSlotShowableData::GetSlotData(const ItemGameData* data,
                                                                     const ViewSetting& viewSetting,
                                                                     std::any userCustomData) {
    return data ? std::make_shared<ItemSlotShowableData>(*data, viewSetting, std::move(userCustomData)) : nullptr;
}

std::optional<std::string> ItemSlotShowableData::GetBackgroundStyle() const {
    for (const int grade : {setting.backgroundGradeOverride, setting.gradeOverride})
        if (grade > 0) return CommonSlot::GetBackgroundGradeString(grade);
    return CommonSlot::GetBackgroundGradeString(Data->m_nItemGrade);
}

std::string ItemSlotShowableData::GetGradeStyle() const {
    const bool plainHere = Project::currentType() == ProjectType::Halden_Japan &&
                           (Data->IsCostume() || Data->m_eItemBaseType == ItemBaseType::PET_EQUIP_ITEM);
    if (!setting.showGrade || plainHere) return "";
    const int grade = setting.gradeOverride;
    return (grade > 0 ? Tier::GetTypeByKey(static_cast<uint8_t>(grade)) : Data->Tier)->SpriteName;
}

ISlotShowableData::Icon<int> ItemSlotShowableData::GetIconStyle() const { return IconOf(*Data); }

ISlotShowableData::TextStyle ItemSlotShowableData::GetLowerRightTextStyle() const {
    return setting.itemCount == -1 ? TextStyle{} : TextStyle{std::to_string(setting.itemCount)};
}

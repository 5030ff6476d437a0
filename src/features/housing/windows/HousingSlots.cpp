#include "features/housing/windows/HousingSlots.h"

#include "engine/Format.h"
#include "engine/Template.h"
#include "features/housing/scene/GameScene_House.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/house/HousingTexts.h"
#include "user/slots/CommonSlot.h"

static constexpr int OwnedText = 262172, NotOwnedText = 262173;

Ref<CommonSlot> SlotAt(const Ref<SceneObject>& place) {
    const auto slot = Instantiate(CommonSlotTemplate(), place);
    slot->Object().SetLocalPosition({});
    return slot;
}

BasicHousingShop::BasicHousingShop(const HouseShopData& shopData)
    : shopData(shopData), cachedFurniData(shopData.goods_type == HouseShopData::Furniture
                                              ? HousingDataManager::Instance()->GetFurniDataByID(shopData.goods_index)
                                              : nullptr) {}

std::string BasicHousingShop::GetGradeStyle() const {
    return CommonSlot::GetGradeString(cachedFurniData ? cachedFurniData->furni_grade : 0);
}

ISlotShowableData::Icon<int> BasicHousingShop::GetIconStyle() const {
    const auto tables = HousingDataManager::Instance();
    const auto icon = [](const auto* row) -> Icon<int> {
        if (!row) return {};
        return {OrvaneUIManager::Instance()->HousingCollectionData(), row->icon};
    };
    switch (shopData.goods_type) {
    case HouseShopData::Furniture: return icon(cachedFurniData);
    case HouseShopData::Skin: return icon(tables->GetHouseThemeDataByID(shopData.goods_index));
    case HouseShopData::TheHouse: return icon(tables->GetHouseThemeDataByID(0));
    default: return icon(tables->GetHouseBGDataByID(shopData.goods_index));
    }
}

ISlotShowableData::TextStyle BasicHousingShop::GetLowerLeftTextStyle() const {
    constexpr Color gold{1, 0.9f, 0.1f, 1};
    if (!cachedFurniData) return {};
    return {Format("LV.{0}", cachedFurniData->furni_level), gold, gold};
}

SkinListSlot::SkinListSlot(const HouseThemeData& theme)
    : skinType(SkinType::House), id(theme.id), icon(theme.icon), name(cText::GetText(theme.name_id)),
      desc(cText::GetText(theme.desc_id)) {}

SkinListSlot::SkinListSlot(const HouseBG& background)
    : skinType(SkinType::BG), id(background.id), icon(background.icon), name(cText::GetText(background.name_id)),
      desc(cText::GetText(background.desc_id)) {}

SkinListSlot::SkinListSlot(const HouseSkinInvenData& owned) : SkinListSlot(*owned.data) {
    owning = true;
    isUsing = owned.isUsing;
}
SkinListSlot::SkinListSlot(const BGSkinInvenData& owned) : SkinListSlot(*owned.data) {
    owning = true;
    isUsing = owned.isUsing;
}

std::string SkinListSlot::state() const {
    return cText::GetText(isUsing ? HousingTexts::InUse : owning ? OwnedText : NotOwnedText);
}

ISlotShowableData::Icon<int> SkinListSlot::GetIconStyle() const {
    return {OrvaneUIManager::Instance()->HousingCollectionData(), icon};
}

ISlotShowableData::Icon<int> HousingSkinSlot::GetIconStyle() const {
    return {OrvaneUIManager::Instance()->EtcCollectionData(), 0};
}

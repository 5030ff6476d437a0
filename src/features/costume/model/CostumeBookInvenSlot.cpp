#include "features/costume/model/CostumeBookInvenSlot.h"

#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/slots/CommonSlot.h"

std::optional<std::string> CostumeBookInvenSlot::GetBackgroundStyle() const {
    return CommonSlot::GetBackgroundGradeString(3);
}

ISlotShowableData::Icon<int> CostumeBookInvenSlot::GetIconStyle() const {
    return {OrvaneUIManager::Instance()->CostumeCollectionData(),
            ItemData->m_bValidIconSpriteId() ? ItemData->m_nIconSpriteId : 0};
}

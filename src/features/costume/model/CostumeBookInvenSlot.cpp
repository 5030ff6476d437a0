#include "features/costume/model/CostumeBookInvenSlot.h"

#include "features/items/bag/ItemSlotShowableData.h"
#include "game/slots/CommonSlot.h"

std::optional<std::string> CostumeBookInvenSlot::GetBackgroundStyle() const {
    return CommonSlot::GetBackgroundGradeString(3);
}

ISlotShowableData::Icon<int> CostumeBookInvenSlot::GetIconStyle() const { return IconOf(*ItemData); }

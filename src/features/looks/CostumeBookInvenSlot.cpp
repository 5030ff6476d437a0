#include "features/looks/CostumeBookInvenSlot.h"

#include "user/slots/CommonSlot.h"
#include "user/slots/ItemSlotShowableData.h"

std::optional<std::string> CostumeBookInvenSlot::GetBackgroundStyle() const {
    return CommonSlot::GetBackgroundGradeString(3);
}

ISlotShowableData::Icon<int> CostumeBookInvenSlot::GetIconStyle() const { return IconOf(*ItemData); }

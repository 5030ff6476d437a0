/*
 * Gives the slot a fixed background, the string for grade 3, and an icon built from its item data.
 */
#include "features/costume/model/CostumeBookInvenSlot.h"

#include "game/slots/CommonSlot.h"
#include "game/slots/ItemSlotShowableData.h"

std::optional<std::string> CostumeBookInvenSlot::GetBackgroundStyle() const {
    return CommonSlot::GetBackgroundGradeString(3);
}

ISlotShowableData::Icon<int> CostumeBookInvenSlot::GetIconStyle() const { return IconOf(*ItemData); }

/*
 * Supplies frame, badge and icon for a kind of pet straight from its table entry, which is held by
 * reference and must outlive the slot data.
 */
#include "user/slots/PetProfileSlot.h"

#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/slots/CommonSlot.h"

std::optional<std::string> PetProfileSlot::GetBackgroundStyle() const {
    return CommonSlot::GetBackgroundGradeString(petData.m_nGrade);
}

std::string PetProfileSlot::GetGradeStyle() const { return showGrade ? petData.Tier->SpriteName : ""; }

ISlotShowableData::Icon<int> PetProfileSlot::GetIconStyle() const {
    // A pet without mob data gets an empty icon, as the icon's index is stored there.
    if (!petData.m_MobData) return {};
    return {OrvaneUIManager::Instance()->PetCollectionData(), petData.m_MobData->IconIndex};
}

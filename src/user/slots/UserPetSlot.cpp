/*
 * Describes an owned pet to a slot in two layers. The profile part gives frame, badge and icon
 * from the pet's kind, and the level texts from the pet itself. UserPetSlot adds outline, effect,
 * housing text and marks, and always shows the level. The two lower texts share one line, so the
 * left one asks the right one before it picks its size.
 */
#include "user/slots/UserPetSlot.h"

#include "engine/Format.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/TextProperties.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"

static constexpr int AtWorkText = 262524;

std::optional<std::string> UserPetProfileSlot::GetBackgroundStyle() const {
    return CommonSlot::GetBackgroundGradeString(petData->m_PetData()->m_nGrade);
}

std::string UserPetProfileSlot::GetGradeStyle() const { return petData->m_PetData()->Tier->SpriteName; }

ISlotShowableData::Icon<int> UserPetProfileSlot::GetIconStyle() const {
    const GlobalMobData* model = petData->m_PetData()->m_MobData;
    // The icon's index is in the mob data, so without it the icon stays empty.
    if (!model) return {};
    return {OrvaneUIManager::Instance()->PetCollectionData(), model->IconIndex};
}

ISlotShowableData::TextStyle UserPetProfileSlot::GetLowerLeftTextStyle() const {
    constexpr Color gold{1, 0.9f, 0.1f, 1};
    if (!showLV) return {};
    const std::string level = "LV." + std::to_string(petData->m_nLevel());
    const bool hasTheLine = !GetLowerRightTextStyle().text; // otherwise the skill's level is on the same line
    // With the line to itself, the level is drawn at 5/4 of the default size: a default of 20
    // would give "[f25]LV.7". Next to a skill level it keeps the plain text.
    return {hasTheLine ? Format("[f{0}]{1}", TextProperties::DefaultSize * 5 / 4, level) : level, gold, gold};
}

ISlotShowableData::TextStyle UserPetProfileSlot::GetLowerRightTextStyle() const {
    // The skill is only asked for when m_nSeq is above 0; otherwise the corner stays empty.
    const SkillData* skill = petData->m_nSeq > 0 ? petData->m_SkillData() : nullptr;
    if (!skill || skill->skill_level < 1) return {};
    // A skill of level 3 shows "+3" while it has a next upgrade, and "MAX" when next_upgrade_skill
    // is 0.
    return {skill->next_upgrade_skill != 0 ? "+" + std::to_string(skill->skill_level) : "MAX"};
}

E_OUTLINE_OPTION UserPetSlot::GetFXOutlineStyle() const {
    using enum E_OUTLINE_OPTION;
    const int times = petData->GetSuperLevelUp();
    // Tested from the highest limit down: 5 and more is YELLOW, 3 or 4 RED, 1 or 2 BLUE.
    return times >= 5 ? YELLOW : times >= 3 ? RED : times >= 1 ? BLUE : NONE;
}

bool UserPetSlot::NeedEffect() const { return petData->m_PetData()->Tier >= Tier::SR; }

ISlotShowableData::TextStyle UserPetSlot::GetCenterTextStyle() const {
    if (!petData->IsUsedForHousing()) return {};
    const bool playing = petData->m_eHousingState() == PetHousingState::PlayingInHouse;
    // Any housing state other than PlayingInHouse gets the AtWorkText.
    return {cText::GetText(playing ? ThingTexts::MyHouse : AtWorkText), {0, 1, 0, 1}, {1, 0.9215686f, 0.0156863f, 1}};
}

bool UserPetSlot::ShowDeco_Lock() const { return petData->IsLocked(); }
bool UserPetSlot::ShowDeco_Equiped() const { return petData->IsEquipped(); }

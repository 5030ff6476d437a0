/*
 * Fills the pet book's page for one kind of pet and redraws parts of it when the player changes
 * the grade, level or skill level. Init stores the opened pet and connects the selectors. From
 * then on petBookData points to the table row on show, and choosing a grade replaces it. The
 * attack, skill and place handlers read that pointer, so it must be set before they run.
 */
#include "features/pet/book/PetBookPetInfo.h"

#include "engine/Fields.h"
#include "features/pet/detail/PetSkillTexts.h"
#include "features/travel/PlaceDetailPopup.h"
#include "game/Window.h"
#include "game/pets/PetManager.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/ValueSelector.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/toolkit/Turntable.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/PetWeaponHelperExtensions.h"
#include "user/requests/PetInfoPopup.h"

COMPONENT(PetBookPetInfo);

void PetBookPetInfo::SetScreen(const OpenRequest& data) {
    // An empty request leaves the page as it is. Otherwise PetKey must hold a non-null pet, since
    // the value is dereferenced at once.
    if (data) Init(*RequestAs<CreateData>(data).GetValue<const PetGameData*>(PetInfoPopup::PetKey));
}

void PetBookPetInfo::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("modelHolder", modelHolder);
    f("modelSlider", modelSlider);
    f("skillBtn", skillBtn);
    f("typeIcon", typeIcon);
    f("skillBG", skillBG);
    f("skill_icon", skill_icon);
    f("petName", petName);
    f("attackText", attackText);
    f("skillName", skillName);
    f("skillText", skillText);
    f("weaponText", weaponText);
    f("monsterText", monsterText);
    f("gradeInfo", gradeInfo);
    f("levelInfo", levelInfo);
    f("skillLvInfo", skillLvInfo);
    f.Action("ShowSkill", &PetBookPetInfo::OnClickSkillBtn);
    f.Action("ShowPlaces", &PetBookPetInfo::PressPlaceBtn);
}

void PetBookPetInfo::Init(const PetGameData& pet) {
    // Set before the selectors, because PressGradeBtn takes the pet group from it.
    petBookData = &pet;
    gradeInfo->OnChange = [this](int grade) { return PressGradeBtn(grade); };
    levelInfo->OnChange = [this](int level) {
        ShowAttack(level);
        return true;
    };
    skillLvInfo->OnChange = [this](int level) {
        ShowSkill(level);
        return true;
    };
    gradeInfo->Set(1, CommonUtil::LastPetGrade, pet.m_nGrade);
    // The group is searched first, so the page can open with another pet of the same group and
    // grade. The given pet itself is shown if the search finds none.
    if (!PressGradeBtn(pet.m_nGrade)) SetPetBookData(pet);
    skillLvInfo->Set(0, CommonUtil::GetSkillMaxLevel(petBookData->m_nId), 0, "+");
    ShowSkill(0);
}

// Choosing a grade shows the first pet of the group that has it.

bool PetBookPetInfo::PressGradeBtn(int grade) {
    for (const PetGameData& pet : PetDataManager::Instance()->GetPetDataByGroupID(petBookData->m_nGroupId))
        if (pet.m_nGrade == grade) {
            // This replaces petBookData, whose group the loop is going through, so the search ends
            // right after it.
            SetPetBookData(pet);
            return true;
        }
    return false;
}

/// Returns the pet and the kinds that it becomes by transcending, if it has the highest grade.
static std::vector<const PetGameData*> Transcended(const PetGameData& pet) {
    // The list starts with the pet itself, so it is never empty and callers can use back() without
    // a check.
    std::vector<const PetGameData*> kinds{&pet};
    // The condition tests the given pet, which doesn't change here: a lower grade skips the loop,
    // and for the highest grade the break below ends it.
    while (pet.m_nGrade >= CommonUtil::LastPetGrade) {
        const PetGameData* next = PetDataManager::Instance()->GetPetDataByID(kinds.back()->m_nUpradePetId);
        // Stops at a missing successor or one that is already listed, so kinds that point back to
        // each other can't loop forever.
        if (!next || std::ranges::count(kinds, next)) break;
        kinds.push_back(next);
    }
    return kinds;
}

void PetBookPetInfo::SetPetBookData(const PetGameData& pet) {
    petBookData = &pet;
    DestroyNow(petModel);
    petModel = PetManager::loadPetPrefabOnUI(pet.m_nId, modelHolder, {60, 60, 60}, 165);
    modelSlider->Take(petModel);
    if (petModel) petModel->SetLocalPosition({0, 0, -15});
    typeIcon->SetSprite(Constants::GetSpriteNameByAttribute(pet.m_eAttributeType()));
    petName->SetText(pet.m_strName);
    // The range ends at the last kind's maximum. If the kinds end at levels 30 and 40, the player
    // can choose from 1 to 40.
    levelInfo->Set(1, Transcended(pet).back()->m_nMaxLevel, 1);
    ShowAttack(1);

    std::string weapons = Constants::GetWeaponTypeName(pet.m_eWeaponType());
    if (PetWeaponHelperExtensions::HasMultiplyWeaponType(pet))
        weapons += ", " + Constants::GetWeaponTypeName(pet.m_eWeaponType_1());
    weaponText->SetText(weapons);
    monsterText->SetText(Constants::GetMonsterTypeName(pet.m_eMonsterType()));
}

void PetBookPetInfo::ShowAttack(int level) {
    const auto kinds = Transcended(*petBookData);
    // Takes the first kind whose maximum isn't below the level. With maxima of 30 and 40, level 30
    // uses the first kind and level 31 the second. A level above both falls back to the last kind.
    const auto reached =
        std::ranges::find_if(kinds, [=](const PetGameData* kind) { return level <= kind->m_nMaxLevel; });
    const PetGameData& kind = reached == kinds.end() ? *kinds.back() : **reached;
    attackText->SetText(Format("{0:n0}", CommonUtil::GetPetDefaultAttack(level, kind.m_nMaxLevel,
                                                                         kind.m_nDamage_Default, kind.m_nDamage_Max)));
}

// Skill.

const SkillData* PetBookPetInfo::Skill() const {
    return CommonUtil::GetSkillData(petBookData->m_nSkill_Id, skillLevel);
}

void PetBookPetInfo::ShowSkill(int level) {
    // Elements 1 and 2 are swapped, so element 1 uses slot_window_2. Entry 0 is a filler that the
    // range check below excludes.
    static constexpr int backgrounds[] = {0, 2, 1, 3, 4, 5}; // indexed by AttributeType
    // Must be stored before Skill() is called, because Skill() reads the level from this field.
    skillLevel = level;
    const SkillData* skill = Skill();
    const size_t element = petBookData->m_nAttributeType;
    if (element > 0 && element < std::size(backgrounds))
        skillBG->SetSprite(Format("slot_window_{0}", backgrounds[element]));
    CommonUtil::SetSkillSprite(skill_icon, skill);
    // Without skill data both stay empty, which clears the previous texts.
    std::string name, value;
    if (skill) CommonUtil::MakePetSkillInfoText(*skill, name, value);
    skillName->SetText(name);
    skillText->SetText(value);
    // Fills an open tooltip again, so that its text follows the new level.
    if (SimpleDescribedUI::Instance()->IsOn()) OnClickSkillBtn();
}

void PetBookPetInfo::OnClickSkillBtn() {
    if (const SkillData* skill = Skill()) PetSkillTexts::Describe(*skillBtn, *skill);
}

void PetBookPetInfo::PressPlaceBtn() {
    OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>(petBookData));
}

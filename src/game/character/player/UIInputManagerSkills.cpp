// What the six skill buttons show.
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/ControllerView.h"
#include "game/skills/SkillTreeManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/account/AccountDataManager.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/PetWeaponHelperExtensions.h"
#include "user/pets/UserPetData.h"

void UIInputManager::SetPetSkillIcons(std::span<const std::shared_ptr<PlayerAttackGroup>> petSkills) {
    for (size_t i = 0; i < petSkills.size() && i < PetSkills; i++)
        skillButton[i].SetSkill(petSkills[i] ? petSkills[i]->skillData : nullptr);
    SetPetIconEffect();
}

void UIInputManager::SetPetIconEffect() {
    for (auto& button : skillButton) button.SetCouplingEffect(false);
    const auto character = FindOwnData();
    const auto weapon = character ? character->CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON) : nullptr;
    if (!weapon || !weapon->m_Data) return;
    for (const auto& pet : AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList())
        if (pet && pet->m_PetData() && pet->m_nEquipIndex >= 1 && pet->m_nEquipIndex <= PetSkills)
            skillButton[pet->m_nEquipIndex - 1u].SetCouplingEffect(
                PetWeaponHelperExtensions::ContainWeaponType(*pet->m_PetData(), weapon->m_Data->m_eWeaponType));
}

void UIInputManager::SetJobSkillIcons() {
    for (size_t i = PetSkills; i < skillButton.size(); i++)
        skillButton[i].SetSkill(SkillTreeManager::Instance()->EquippedSkillData(static_cast<int>(i) - PetSkills));
}

void UIInputManager::ResetSkillButton() {
    for (auto& button : skillButton) {
        button.SetActiveMask(false);
        button.SetCooltime(0);
    }
}

// Shows whole seconds, and tenths in the last second.
void UIInputManager::UpdateSkillButtonCooltime(int index, float timeLeft, bool canUse) {
    SkillButtonViewLayer& button = skillButton.at(static_cast<size_t>(index));
    button.SetActiveMask(!canUse);
    button.SetCooltime(timeLeft < 0 ? 0 : timeLeft > 1 ? std::nearbyint(timeLeft) : std::nearbyint(timeLeft * 10) / 10);
}

void UIInputManager::ShowComboSkillEffect(int num) {
    DisableComboAnim();
    const auto own = OwnCharacter();
    const auto petAt = [&](int slot) -> const PetGameData* {
        const auto place = static_cast<size_t>(slot);
        return own && place < own->petSkills.size() && own->petSkills[place] ? own->petSkills[place]->petData : nullptr;
    };
    if (!petAt(num)) return;
    const bool firstStep = Lessons::tutorialStep() == 0;
    const PetGameData* next = firstStep ? petAt((num + 1) % PetSkills) : nullptr;
    const int partner = next ? next->m_nGroupId : petAt(num)->m_nNextComboPetId;
    for (int slot = 0; slot < PetSkills; slot++)
        if (slot != num && petAt(slot) && petAt(slot)->m_nGroupId == partner) {
            comboAnimRoutine = comboAnimCoroutine(slot);
            StartRoutine(comboAnimRoutine);
            return;
        }
}

Routine UIInputManager::comboAnimCoroutine(int index) {
    SkillButtonViewLayer& button = skillButton.at(static_cast<size_t>(index));
    button.SetComboEffect(true);
    co_yield Yield{RoutineWait::Until::Seconds, 3};
    button.SetComboEffect(false);
}

void UIInputManager::DisableComboAnim() {
    for (auto& button : skillButton) button.SetComboEffect(false);
    if (comboAnimRoutine) StopRoutine(std::exchange(comboAnimRoutine, {}));
}

void UIInputManager::SwapSkillRoot() {
    if (!Lessons::isPlayingMainTutorial() || !landControllerView) return;
    ControllerView& view = *landControllerView;
    const Vector3 jobs = view.JobSkillRoot->Position();
    view.JobSkillRoot->SetPosition(view.PetSkillRoot->Position());
    view.PetSkillRoot->SetPosition(jobs);
    for (const auto& button : std::span(view.SkillButtons).subspan(PetSkills)) button->TogglePlus();
}

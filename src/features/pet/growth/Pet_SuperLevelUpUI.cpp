/*
 * Pairs a pet that has reached its last level with a single material and requests the step beyond.
 * Clicks in the list arrive at SelectTarget and SelectMaterial. Selecting and removing a material
 * both go through Choose, which leaves at most one pet in `materials` and keeps the marks in the
 * list in step with it. Ask then sends that one pet.
 */
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/CostHelper.h"
#include "features/pet/growth/PetGrowthUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "user/account/Balance.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/PetGrowthFormulas.h"
#include "user/pets/UserPetData.h"

namespace {

constexpr int NoMaterialText = 262573;

/// Lets a pet of the highest grade exceed its last level, using up another pet of its kind.
class Pet_SuperLevelUpUI : public PetGrowthUI {
public:
    Pet_SuperLevelUpUI()
        : PetGrowthUI({.nobodyText = 262277,
                       .result = E_COMMON_RESULT_TYPE::Pet_SuperLevelUp,
                       .style = UpgradeUIEffect::eUpgradeFXStyle::Material_FX_YELLOW,
                       .despairsWhenRefused = false}) {}
    void Init(const OpenRequest& data, bool bInitLocalPos) override {
        PetGrowthUI::Init(data, bInitLocalPos);
        TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::PetSuperLevelUp, false);
    }

protected:
    bool CheckTarget(const UserPetData& pet) const override {
        const PetGameData& kind = *pet.m_PetData();
        return pet.m_nLevel() >= pet.m_nMaxLevel() && kind.m_nGrade > 5 && kind.m_nUpradePetId != 0 &&
               kind.Can(ContentLockFlag::SuperEvolvable);
    }
    void SelectTarget(const Pet& pet) override {
        // An equipped pet must first pass the change check and be unequipped; others are
        // registered at once.
        if (!pet->IsEquipped()) RegisterTarget(pet);
        else if (CommonUtil::AvailablePetChange(*pet)) TakeOffAndRegister(pet);
    }
    /// Includes locked pets: when the player selects one, a message explains why it can't be used.
    bool CheckMaterial(const UserPetData& pet) const override {
        // Pets placed in the house aren't filtered out here. Like locked ones, they are listed and
        // refused on selection.
        if (pet.IsUsedForHousing() || pet.IsEquipped()) return false;
        const PetGameData& kind = *pet.m_PetData();
        // Must come before the tests below: a pet from these groups suits any target, whatever its
        // own grade or group.
        if (kind.m_nGroupId >= PetGrowth::AnyPetsMaterial) return true;
        // Otherwise the group must match the target's, the grade must be 6 or higher, and a kind
        // whose last level is above FirstLastLevel isn't offered.
        return kind.m_nGrade > 5 && kind.m_nMaxLevel <= PetGrowth::FirstLastLevel &&
               kind.m_nGroupId == target->m_PetData()->m_nGroupId;
    }
    void SelectMaterial(const Pet& pet) override {
        // Selecting the chosen pet again removes it, without any check or question.
        if (std::ranges::count(materials, pet)) return Choose(nullptr);
        if (pet->IsEquipped() || pet->IsLocked() || pet->IsPlacedInHouse() || pet->IsUsedForHousing())
            return OrvaneUIManager::YesPopup(NoMaterialText);
        ConfirmUse(*pet, pet->m_PetData()->m_nGrade >= 4, Bound(this, [this, pet] { Choose(pet); }));
    }
    /// The slot always shows the required pet.
    void ShowMaterials() override {
        for (const auto& place : places) {
            place->Object().SetActive(target != nullptr);
            place->slot->SetActive(target != nullptr);
            if (!target) continue;
            // The target itself is drawn as the required pet, so the slot looks the same whichever
            // material is chosen. Touching it removes the material.
            place->slot->Init(target, CommonSlot::Callback<Pet>(Bound(this, [this](Pet) { Choose(nullptr); })));
            place->slot->SetSuperLevelUp();
            place->ShowNeed(!materials.empty());
        }
    }
    int Price() const override { return CostHelper::PetTransendenceCost(*target); }
    /// Sends the request even if there is too little gold, since the server refuses it.
    bool MayGrow() override {
        // Replaces the base class's check without calling it. An incomplete page is refused here
        // without a message.
        if (!IsComplete() || IsBusyInHouse(*target)) return false;
        HasEnough(PayType::ELLY, cost);
        return true;
    }
    bool Ask(RequestGuard& guard, PetServices::Answered answered) override {
        // at(0) throws on an empty list, so IsComplete must hold before this is called.
        return PetGrowthServices::Transcend(guard, target, materials.at(0), cost, std::move(answered));
    }

private:
    void Choose(const Pet& pet) {
        // Can run well after the click, once the player has answered the question, so the state of
        // the page is tested again.
        if (IsBusy() || !target) return;
        // The old choice is unmarked before the new one is marked: going from A to B leaves only B
        // in both places. With null, the method stops at the clearing.
        for (const Pet& before : std::exchange(materials, {})) listUI->SelectPet(before, false);
        if (pet) {
            materials.push_back(pet);
            listUI->SelectPet(pet, true);
        }
        RepaintMaterials();
    }
};

} // namespace

COMPONENT(Pet_SuperLevelUpUI);

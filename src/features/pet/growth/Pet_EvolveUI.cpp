/*
 * Offers the pets that can evolve, picks their materials from the list and checks level, materials
 * and grade before the request is sent. Needed() reads the required kinds from the target's table
 * entry, and the other steps build on it: EnrollMaterials looks for one pet per kind,
 * ShowMaterials fills one place per kind, and IsComplete compares the counts. The picked pets are
 * kept in the inherited `materials`, which also goes into the request.
 */
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/CostHelper.h"
#include "features/pet/growth/PetGrowthUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ImproveTexts.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"

namespace {

constexpr int LevelTooLowText = 263135, MaterialsMissingText = 263136, LastGradeText = 263137, BeginsAnewText = 923380;

/// Evolves a pet to the next grade of its kind. The table defines which pets are needed as materials. They are selected
/// automatically, lowest first, and preferably ones that have no weapon and haven't grown.
class Pet_EvolveUI : public PetGrowthUI {
public:
    Pet_EvolveUI()
        : PetGrowthUI({.nobodyText = 262275,
                       .result = E_COMMON_RESULT_TYPE::Pet_Upgrade,
                       .style = UpgradeUIEffect::eUpgradeFXStyle::Material_FX_YELLOW,
                       .locksWindow = false}) {}
    void Init(const OpenRequest& data, bool bInitLocalPos) override {
        PetGrowthUI::Init(data, bInitLocalPos);
        TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::PetEvolve, false);
    }

protected:
    bool CheckTarget(const UserPetData& pet) const override {
        return pet.m_PetData()->m_nGrade < CommonUtil::LastPetGrade && pet.m_PetData()->Can(ContentLockFlag::Evolvable);
    }
    void SelectTarget(const Pet& pet) override {
        if (!CommonUtil::AvailablePetChange(*pet)) return;
        if (pet->IsEquipped()) return TakeOffAndRegister(pet);
        // The level is tested first: a pet of level 5 brings up the first question whatever its
        // grade, a grade 4 pet of level 1 the second, and a grade 3 pet of level 1 gives 0, so
        // Confirm registers it without asking.
        const int question = pet->m_nLevel() > 1               ? BeginsAnewText // only the level is lost
                             : pet->m_PetData()->m_nGrade >= 4 ? ImproveTexts::Precious
                                                               : 0;
        Confirm(question, Bound(this, [this, pet] { RegisterTarget(pet); }));
    }
    bool CheckMaterial(const UserPetData& pet) const override {
        return !pet.IsLocked() && !pet.IsEquipped() && !pet.IsPlacedInHouse() && !pet.IsUsedForHousing() &&
               pet.m_nEquipIndex == 0;
    }
    void EnrollMaterials() override {
        // The list can be filled repeatedly. Pets left from the last time would count as taken
        // below and be skipped.
        materials.clear();
        for (const PetGameData* kind : Needed()) {
            Pet least;
            // A kind can be required twice, so pets already picked are passed over. Between
            // equals, the one shown first wins.
            for (const Pet& pet : listUI->Shown())
                if (pet->m_nId == kind->m_nId && !std::ranges::count(materials, pet) &&
                    (!least || Worth(pet) < Worth(least)))
                    least = pet;
            // A kind without a suitable pet adds nothing, which leaves `materials` shorter than
            // Needed() and the page incomplete.
            if (least) materials.push_back(least);
        }
        RepaintMaterials();
    }
    void ShowMaterials() override {
        const auto needed = Needed();
        // Each match is removed from this copy, so one pet can't satisfy two places. If kind 7 is
        // needed twice and one such pet is enrolled, the first place is met and the second isn't.
        Pets left = materials;
        for (size_t i = 0; i < places.size(); i++) {
            const bool isNeeded = i < needed.size();
            places[i]->Object().SetActive(isNeeded);
            places[i]->slot->SetActive(isNeeded);
            if (!isNeeded) continue;
            const auto enrolled = std::ranges::find(left, needed[i]->m_nId, &UserPetData::m_nId);
            places[i]->slot->Init(needed[i], [](Ref<CommonSlot> slot) { slot->ShowToolTip(-1); });
            places[i]->slot->SetEnchant(true);
            places[i]->ShowNeed(enrolled != left.end());
            if (enrolled != left.end()) left.erase(enrolled);
        }
    }
    int Price() const override {
        // Needs a target. A grade without a price entry counts as unaffordable instead of free.
        const PetGradeData* prices = PetDataManager::Instance()->GetPetGradeData(target->m_PetData()->m_nGrade);
        return prices ? prices->pet_element_combine_price : CostHelper::Unaffordable;
    }
    // The base check also demands at least one material, so a target whose table entry requires
    // nothing isn't complete, although 0 equals 0.
    bool IsComplete() const override { return PetGrowthUI::IsComplete() && materials.size() == Needed().size(); }
    bool MayGrow() override {
        const auto refuse = [](int text, std::string_view place = {}, int value = 0) {
            OrvaneUIManager::YesPopup(FilledText(text, {{place, value}}));
            return false;
        };
        // The first failed test decides the message: a pet below its last level is told about the
        // level even if materials are missing too.
        if (target->m_nLevel() < target->m_nMaxLevel())
            return refuse(LevelTooLowText, "{level}", target->m_nMaxLevel());
        if (!IsComplete()) return refuse(MaterialsMissingText);
        if (target->m_PetData()->m_nGrade >= CommonUtil::LastPetGrade)
            return refuse(LastGradeText, "{value}", CommonUtil::LastPetGrade);
        return PetGrowthUI::MayGrow();
    }
    void ConfirmMaterials(std::function<void()> grow) override {
        constexpr bool isRare = false; // the table requires this kind, so its grade doesn't matter
        // One question covers all the materials, asked about the pet the player would miss most.
        // Pairs compare the weapon first, so an armed pet that hasn't grown outranks a grown one
        // without a weapon. The list must not be empty, because the result is dereferenced.
        ConfirmUse(**std::ranges::max_element(materials, {},
                                              [](const Pet& pet) { return std::pair(IsArmed(*pet), HasGrown(*pet)); }),
                   isRare, std::move(grow));
    }
    bool Ask(RequestGuard& guard, PetServices::Answered answered) override {
        return PetGrowthServices::Evolve(guard, target, materials, cost, std::move(answered));
    }

private:
    static bool IsArmed(const UserPetData& pet) { return pet.m_nItemId > 0; }
    // Compared from left to right: level 1 with a weapon is still less than level 2 without one.
    // The weapon matters only at equal levels, and the skill level only after that.
    static std::tuple<int, bool, int> Worth(const Pet& pet) {
        return {pet->m_nLevel(), IsArmed(*pet), pet->m_nSkillLevel()};
    }
    std::vector<const PetGameData*> Needed() const {
        std::vector<const PetGameData*> kinds;
        // Without a target the result is empty, which makes ShowMaterials hide all the places. Ids
        // unknown to the table are left out.
        if (target)
            for (const int id : target->m_PetData()->m_nEvolveMatterialList)
                if (const PetGameData* kind = PetDataManager::Instance()->GetPetDataByID(id)) kinds.push_back(kind);
        return kinds;
    }
};

} // namespace

COMPONENT(Pet_EvolveUI);

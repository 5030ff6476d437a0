/*
 * Defines how feeding raises a level: which pets qualify, what experience a material gives, and
 * which level a sum of experience reaches. The methods keep no state of their own; they read the
 * inherited target and materials, so most of them need a selected target.
 */
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/CostHelper.h"
#include "features/pet/growth/PetFeedingUI.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/PetGrowthFormulas.h"
#include "user/pets/UserPetData.h"

namespace {

/// Raises a pet's level.
class Pet_LevelUpUI : public PetFeedingUI {
public:
    Pet_LevelUpUI()
        : PetFeedingUI({.nobodyText = 262274,
                        .result = E_COMMON_RESULT_TYPE::Pet_LevelUp,
                        .style = UpgradeUIEffect::eUpgradeFXStyle::Material_FX_BLUE}) {}

protected:
    bool CheckTarget(const UserPetData& pet) const override {
        return pet.m_nLevel() < pet.m_nMaxLevel() && pet.m_PetData()->Can(ContentLockFlag::Enchantable);
    }
    ContentLockFlag MaterialUse() const override { return ContentLockFlag::UpgradeMaterialable; }
    int Gives(const UserPetData& pet) const override {
        return PetGrowth::LevelExp(pet.m_PetData()->m_nLevel_Mat_Exp, pet.m_nLevel());
    }
    // Adds `exp` to what the pet already has, so the result is a level and not a gain. The
    // fraction is the progress towards the next level: level 12 with 40 percent gives 12.4.
    float Reaches(int exp) const override {
        const int total = target->m_nLevelExp + exp, curve = target->m_PetData()->m_nExpTableId;
        return static_cast<float>(CommonUtil::GetPetLevelByExp(total, curve)) +
               static_cast<float>(CommonUtil::GetExpPercentByExp(total, curve)) * 0.01f;
    }
    int Level() const override { return target->m_nLevel(); }
    int LastLevel() const override { return target->m_nMaxLevel(); }
    void ShowReached(int level) override { levelText->SetText(Format("LV.{0}", level)); }
    // The price depends on the target and on how many materials there are, not on which ones, so
    // it must be computed again when their number changes.
    int Price() const override { return CostHelper::PetLevelupCost(*target, static_cast<int>(materials.size())); }
    bool Ask(RequestGuard& guard, PetServices::Answered answered) override {
        return PetGrowthServices::LevelUp(guard, target, materials, cost, std::move(answered));
    }
};

} // namespace

COMPONENT(Pet_LevelUpUI);

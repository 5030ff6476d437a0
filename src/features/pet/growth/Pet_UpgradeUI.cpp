/*
 * Defines how feeding raises a pet's skill level: which pets qualify, what a material gives, and
 * which level the experience reaches. The methods read the inherited target and materials and
 * store nothing themselves. A material's worth depends on the target, so it is valid only while
 * that target stays selected.
 */
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/CostHelper.h"
#include "features/pet/growth/PetFeedingUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/skills/SkillData.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/PetGrowthFormulas.h"
#include "user/pets/UserPetData.h"

namespace {

/// Improves a pet's skill. Materials of the same element give more experience.
class Pet_UpgradeUI : public PetFeedingUI {
public:
    Pet_UpgradeUI()
        : PetFeedingUI({.nobodyText = 262273,
                        .result = E_COMMON_RESULT_TYPE::Pet_Enchant,
                        .style = UpgradeUIEffect::eUpgradeFXStyle::Material_FX_BLUE}) {}
    void Init(const OpenRequest& data, bool bInitLocalPos) override {
        PetFeedingUI::Init(data, bInitLocalPos);
        TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::PetUpgrade, false);
    }

protected:
    bool CheckTarget(const UserPetData& pet) const override {
        // A pet without a skill, or whose skill has no successor, can't be improved and isn't
        // offered.
        const SkillData* skill = pet.m_SkillData();
        return skill && skill->next_upgrade_skill != 0 && pet.m_PetData()->Can(ContentLockFlag::SkillEnchantable);
    }
    ContentLockFlag MaterialUse() const override { return ContentLockFlag::SkillUpgradeMaterialable; }
    int Gives(const UserPetData& pet) const override {
        // Compares the material's element with the target's, so a target must be set. The same pet
        // can give different amounts to two targets.
        return PetGrowth::SkillExp(pet.m_PetData()->m_nSkill_Mat_Exp,
                                   pet.m_PetData()->m_nAttributeType == target->m_PetData()->m_nAttributeType);
    }
    float Reaches(int exp) const override {
        // GetSkillLevel's result is added to the present level as a gain: 1.5 on a skill of level
        // 3 reaches 4.5.
        return CommonUtil::GetSkillLevel(*target, exp) + static_cast<float>(target->m_nSkillLevel());
    }
    int Level() const override { return target->m_nSkillLevel(); }
    int LastLevel() const override { return CommonUtil::GetSkillMaxLevel(target->m_nId); }
    // Level 3 puts "+3" after the name; at level 0 the name stands alone.
    void ShowReached(int level) override { ShowName(level > 0 ? Format("+{0}", level) : ""); }
    int Price() const override { return CostHelper::PetSkillupCost(*target, static_cast<int>(materials.size())); }
    bool Ask(RequestGuard& guard, PetServices::Answered answered) override {
        return PetGrowthServices::ImproveSkill(guard, target, materials, cost, std::move(answered));
    }
};

} // namespace

COMPONENT(Pet_UpgradeUI);

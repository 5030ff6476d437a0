#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/model/animation/StandardClips.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/AssetBundleSubName.h"
#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/social/SocialMotionData.h"

namespace {

using namespace Constants::CommonAnimation;
using Bundle = AssetBundleSubName::PublicAnimation;
using enum AnimationLayers;
using enum WrapMode;

} // namespace

void PlayerCharacterInit::SetAnimation(const std::string& clipName, std::string_view subBundleName,
                                       AnimationLayers layer, WrapMode wrapMode) {
    if (!CurrentModel() || clipName.empty()) return;
    const auto clip = CharacterGenerator::Instance()->GetAnimationClip(clipName, subBundleName);
    playerAnimation->AddAnimation(clip, layer, wrapMode);
}

void PlayerCharacterInit::SetAnimations() {
    if (!CurrentModel() || !charAssemblyData->characterAnimation) return;
    Animation& player = *charAssemblyData->characterAnimation;
    const bool couldFlinch = static_cast<bool>(player.State(damageString));
    for (const auto& clip : standardClips) SetAnimation(clip.name, Bundle::STD, clip.layer, clip.wrapMode);

    // Limits the clip for being hit to the upper body, so that the legs keep running.
    if (const auto flinch = player.State(damageString); flinch && !couldFlinch)
        for (const char* name :
             {Constants::blendTransformName, Constants::leftHandParentName, Constants::rightHandParentName})
            if (const auto bone = CustomUtils::FindChildByName(CurrentModel(), name)) flinch->AddMixingTransform(bone);

    const std::string gender = userCharacterData->Gender == GenderType::MALE ? "M" : "W";
    SetAnimation(jumpUpString + gender, Bundle::STD, BasicMovementLayer, ClampForever);
    SetAnimation(jumpDownString + gender, Bundle::STD, BasicMovementLayer, ClampForever);
}

void PlayerCharacterInit::SetWeaponAnimations() {
    const WeaponType weapon = userCharacterData->primaryWeaponType;
    const JobBaseType job = userCharacterData->Job();
    SetAnimation(IdleRightString, Bundle::STD, BasicMovementLayer, Loop);
    SetAnimation(IdleLeftString, Bundle::STD, BasicMovementLayer, Loop);
    SetAnimation(Constants::GetRunAnimationName(weapon, job), Bundle::STD, BasicMovementLayer, Loop);
    SetAnimation(Constants::GetIdle2AnimationName(weapon, job), Bundle::STD, ExtraAnimationLayer, Once);
    SetAnimation(Constants::GetBattleIdleAnimationName(weapon, job), Bundle::STD, BasicMovementLayer, Loop);
    SetAttackAnimations({jumpAttack}, Bundle::ATK);
    SetAttackAnimations(basicCombos, Bundle::ATK);
}

void PlayerCharacterInit::SetJobSkillAnimations() { SetAttackAnimations(jobSkills, Bundle::SKILL); }
void PlayerCharacterInit::SetPetSkillAnimations() { SetAttackAnimations(petSkills, Bundle::SKILL); }

void PlayerCharacterInit::SetAttackAnimations(const std::vector<Attack>& attacks, std::string_view subBundleName) {
    for (const Attack& attack : attacks)
        if (attack && attack->mobData) SetAnimation(attack->mobData->Sequence, subBundleName, AttackLayer, Once);
}

void PlayerCharacterInit::SetChargeAnimations(const AChargeSkillProcess& charge) {
    const auto& standing = charge.chargeInfo.loopIdleAnimationNameList;
    const auto& running = charge.chargeInfo.loopRunAnimationNameList;
    const auto& releasing = charge.chargeInfo.attackAnimationNameList;
    for (size_t tier = 0; tier < std::min({standing.size(), running.size(), releasing.size()}); tier++) {
        SetAnimation(standing[tier], Bundle::CHARGE, BasicMovementLayer, Loop);
        SetAnimation(running[tier], Bundle::CHARGE, BasicMovementLayer, Loop);
        SetAnimation(releasing[tier], Bundle::CHARGE, AttackLayer, Once);
    }
}

void PlayerCharacterInit::SetSocialMotion(const SocialMotionData& data) {
    if (!data.CheckAvaliable(userCharacterData->Gender)) return;
    for (const std::string& name :
         {data.m_strAnimationClip_Caster_1(), data.m_strAnimationClip_Caster_2(), data.m_strAnimationClip_Target_1(),
          data.m_strAnimationClip_Target_2(), data.m_strAnimationClip_Interidle_1()})
        if (name != "0") SetAnimation(name, Bundle::SOCIAL, ExtraAnimationLayer, Once);
}

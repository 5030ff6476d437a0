/*
 * Plays the rows of effect groups at the bones of a character. SkillEffectEnv maps a row to its
 * parent object and places the effect there, and EffectShower plays one row with it. The first
 * Show only requests the template; Callback then creates the player and calls Show again if the
 * effect is still wanted. EffectShower looks up its bone once, in the constructor, so
 * SkillEffectEnv::SetValues has to run before that.
 */
#include "game/character/effects/EffectShower.h"

#include "game/character/combat/hits/GamePhysics2DUtility.h"
#include "game/character/player/movement/ACharacterMovement.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/net/wire/MovementPacket.h"

static constexpr float AttackAreaDepth = -4;

// Replaces all members at once. An EffectShower that already exists keeps the bone it found
// before.
void SkillEffectEnv::SetValues(Ref<SceneObject> model, Ref<SceneObject> ui, Ref<ACharacterMovement> movement) {
    *this = {EffectGroupDataManager::GetEffectTransDic(model), movement, model, ui,
             EffectManager::Instance()->worldEffectRoot};
}

Ref<SceneObject> SkillEffectEnv::GetTargetTransform(eEffectGroupPositionType type) const {
    const auto found = modelBoneDic.find(type);
    return found != modelBoneDic.end() ? found->second : nullptr;
}

// Bound rows that turn with the character get the model's bone, and those that don't get the UI
// root. Null tells the caller to skip the row.
Ref<SceneObject> SkillEffectEnv::GetBone(const EffectGroupData& row) const {
    if (row.eCreate_type() == eEffectGroupCreateType::WORLD) return worldEffectRoot;
    if (row.eCreate_type() != eEffectGroupCreateType::BIND_TO_CHAR) return nullptr;
    if (row.eRotate_type() == eEffectGroupRotateType::Changeable) return GetTargetTransform(row.ePosition_type());
    return row.eRotate_type() == eEffectGroupRotateType::Unchangeable ? uiRoot : nullptr;
}

void SkillEffectEnv::Place(EffectPlayer& player, const EffectGroupData& row, Vector3 attackArea,
                           bool offsetFlip) const {
    const bool bound = row.eCreate_type() == eEffectGroupCreateType::BIND_TO_CHAR;
    player.SetEffectObjectRotation(Quaternion::Euler(0, bound ? -90 : 0, 0)); // models face along z, effects along x
    // Use the bone, not the effect player's parent: for effects in world space, the parent is the origin, far away from
    // the character.
    const auto bone = GetTargetTransform(row.ePosition_type());
    Vector3 place, angles;
    // If the model lacks the bone, the model's root stands in for it.
    EffectGroupDataManager::GetTransformData(row, modelRoot->Position(), (bone ? bone : modelRoot)->Position(),
                                             attackArea, HORIZONTALINPUT{moveManager->CurrentFacingDirection()}, place,
                                             angles, offsetFlip);
    player.Object().SetLocalPosition(place);
    player.Object().SetLocalRotation(Quaternion::Euler(angles.x, angles.y, angles.z));
}

Rect AttackAreaCaculator::GetSkillAreaRect(const SkillEffectEnv& env) const {
    using namespace GamePhysics2DUtility;
    const Vector3 pivot = env.modelRoot->Position();
    const int facing = env.moveManager->CurrentFacingDirection();
    // Without `skillData`, `extraAttackAreaData` must be set, as it is dereferenced unchecked.
    const std::vector<Rect> rects = skillData ? CreateRectFromSkillData(*skillData, pivot, facing)
                                              : CreateRectFromAdditionalArrayData(*extraAttackAreaData, pivot, facing);
    if (rects.size() < 2) return rects.empty() ? Rect{} : rects[0];
    const Rect &a = rects[0], &b = rects[1];
    // Builds the box around both areas, including a gap between them: x ranges of 0 to 2 and 3 to
    // 5 give x = 0 and a width of 5.
    const auto [left, right] = std::minmax({a.x, a.Right(), b.x, b.Right()});
    const auto [bottom, top] = std::minmax({a.y, a.Top(), b.y, b.Top()});
    return {left, bottom, right - left, top - bottom};
}

EffectShower::EffectShower(const EffectGroupData& effectGroup, const SkillEffectEnv& skillEffectEnv,
                           std::optional<AttackAreaCaculator> attackAreaCaculator, std::string overwriteResource)
    : effectGroup(effectGroup), skillEffectEnv(skillEffectEnv), attackAreaCaculator(attackAreaCaculator),
      overwriteResource(std::move(overwriteResource)), bone(skillEffectEnv.GetBone(effectGroup)) {}

EffectShower::~EffectShower() { StopEffect(true); }

bool EffectShower::IsListeningDoHitOfNumber(int attackAreaNumber) const {
    return GetStartType() == eStartType::OnAttack && attackAreaCaculator &&
           attackAreaCaculator->attackAreaNumber == attackAreaNumber;
}

void EffectShower::Show(bool loop) {
    // Both values are stored before anything can return, because Callback reads them once the
    // template has arrived.
    playState = true;
    isLoop = loop;
    if (!bone) return;
    if (!effectPlayer)
        return EffectManager::Instance()->CreateEffect(
            this, overwriteResource.empty() ? effectGroup.resource_name : overwriteResource);
    const Rect area = attackAreaCaculator ? attackAreaCaculator->GetSkillAreaRect(skillEffectEnv) : Rect{};
    // Placed anew at each showing, as the character may have moved or turned since. The reference
    // point is the middle of the area's lower edge: x = 2, y = 1 and a width of 4 give (4, 1, -4).
    skillEffectEnv.Place(*effectPlayer, effectGroup, {area.x + area.width / 2, area.y, AttackAreaDepth}, true);
    // The table holds percentages, so 150 becomes 1.5.
    const float scale = static_cast<float>(effectGroup.scale) * 0.01f;
    if (loop) effectPlayer->PlayAsLoop(1, scale, EffectPlayer::Never, 0);
    else effectPlayer->PlayEffect(1, scale, 0);
}

void EffectShower::Callback(Ref<SceneObject> effectTemplate, bool, float) {
    if (!bone) return; // the model was removed while the effect was loading
    effectPlayer = EffectPlayer::CreateEffectPlayer(effectTemplate, bone);
    effectPlayer->Object().name = "Player_SkillEffect_" + effectGroup.resource_name;
    // After a StopEffect during loading, the player is kept but not started.
    if (playState) Show(isLoop);
}

// Without `destroy`, the player stays for the next Show; with it, the next Show has to request the
// template again.
void EffectShower::StopEffect(bool destroy) {
    playState = false;
    if (effectPlayer) effectPlayer->StopEffect(destroy);
    if (destroy) effectPlayer = nullptr;
}

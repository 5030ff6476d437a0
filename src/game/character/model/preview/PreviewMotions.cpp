/*
 * Plays clips on the separate parts of a preview in step, together with the effects and facial
 * expressions of social motions. Each new motion passes through OnMotionStarted, which removes the
 * effects of the previous one, so new effects must be added after the animation has started. The
 * effects are kept in m_EffectList, and a coroutine can replay them at the clip's interval.
 * Expressions are triggered by signals from the upper body's clips and swap the texture of the
 * face material, which is first looked up when social effects are played.
 */
#include "engine/Clock.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/data/tables/social/SocialMotionData.h"

using Model = UICharacterBuildData;

/// Returns the clip's state, and adds the clip if necessary. wrapMode is only used in that case.
static Ref<AnimationState> StateOf(Animation& player, const std::string& name, std::optional<WrapMode> wrapMode) {
    // A known state is returned unchanged, so its wrapMode stays as it was set when the clip was
    // added.
    if (const auto known = player.State(name)) return known;
    const auto clip =
        BundlePatchManager::Instance()->ResourcesLoad<AnimationClip>(AssetBundleGroupName::PublicAnimation, name);
    if (!clip) return nullptr;
    const auto state = player.AddClip(clip, name);
    if (wrapMode) state->wrapMode = *wrapMode;
    return state;
}

// The head, helmet and weapons are left out because they hang from bones of the upper body and
// move with it.
std::vector<Ref<Animation>> Model::AnimatedParts() const {
    std::vector<Ref<Animation>> players;
    for (const Slot* slot : {&upperBodyPart, &lowerBodyPart, &hairPart, &capePart})
        if (*slot && (*slot)->AnimationComp) players.push_back((*slot)->AnimationComp);
    return players;
}

void Model::OnMotionStarted(const std::string& name) {
    ClearSocialMotionEffect();
    // Only the idle clip brings hidden weapons back; between two social motions they stay hidden.
    if (name == IdleAnimationKey) SetHideWeapenForSocial(false);
}

void Model::PlayAnimation(const std::string& name, float time, WrapMode wrapMode) {
    for (const auto& player : AnimatedParts())
        if (const auto state = StateOf(*player, name, wrapMode)) {
            player->Play(name);
            // Each part has its own player, so all get the same time to keep the body together. A
            // part without the clip is skipped.
            state->time = time;
        }
    OnMotionStarted(name);
}

float Model::CrossFade(const std::string& name, float fadeLength, bool loop) {
    float longest = 0.1f;
    for (const auto& player : AnimatedParts()) {
        const auto state = StateOf(*player, name, loop ? std::optional(WrapMode::Loop) : std::nullopt);
        if (state) player->CrossFade(name, fadeLength);
        // A part whose clip is missing or has no length ends the call here, before OnMotionStarted
        // runs.
        if (!state || state->Length() == 0) return 0;
        longest = std::max(longest, state->Length());
    }
    OnMotionStarted(name);
    return longest;
}

bool Model::IsPlayingAnim() const {
    // The upper body stands for the whole model, as the parts are started together.
    return upperBodyPart && upperBodyPart->AnimationComp && upperBodyPart->AnimationComp->IsPlaying();
}

// Social motions.

static bool IsDuo(const SocialMotionData& motion) {
    return motion.m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::DUO;
}

void Model::PlaySocialAnimation(const SocialMotionData* motion, float time, WrapMode wrapMode, bool stencil) {
    std::string name = motion ? motion->GetAnimationString(E_SOCIAL_MOTION_PLAY_TYPE::MAIN, true) : "";
    // An empty name falls back to idle, so a motion without a clip keeps the weapons visible.
    if (name.empty()) name = IdleAnimationKey;
    if (name != IdleAnimationKey) SetHideWeapenForSocial(true);
    PlayAnimation(name, time, wrapMode);
    // Must follow PlayAnimation, which clears all social effects. The -1 means that the effects
    // play without being restarted.
    PlaySocialMotionEffect(motion, stencil, -1);
}

void Model::PlaySocialAnimationCrossFade(const SocialMotionData* motion, float fadeLength, bool loop, bool stencil) {
    const std::string name = !motion          ? IdleAnimationKey
                             : IsDuo(*motion) ? motion->m_strAnimationClip_Interidle_1()
                                              : motion->m_strAnimationClip_Caster_1();
    if (name != IdleAnimationKey) SetHideWeapenForSocial(true);
    const float length = CrossFade(name, fadeLength, loop);
    // For a looping clip of 2.5 seconds the effects restart every 2.5 seconds; otherwise -1 turns
    // the restarts off.
    PlaySocialMotionEffect(motion, stencil, loop ? length : -1);
}

void Model::PlaySocialMotionEffect(const SocialMotionData* motion, bool stencil, float loopTime) {
    if (!motion) return ClearSocialMotionEffect();
    // A duo motion takes its effects from the target's group, any other motion from the casting
    // group.
    PlaySocialMotionEffect(IsDuo(*motion) ? motion->m_nEffectGroupId_Target() : motion->m_nEffectGroupId_Casting(),
                           stencil, loopTime);
}

void Model::PlaySocialMotionEffect(int effectGroupID, bool stencil, float loopTime) {
    // Comes first because it finds the face material, without which the reset in
    // ClearSocialMotionEffect does nothing, and the bones that GetSkillEffectTrans looks up.
    SettingEffectTransDic();
    ClearSocialMotionEffect();
    for (const EffectGroupData& entry : EffectGroupDataManager::Instance()->GetEffectGroupList(effectGroupID))
        if (const auto point = GetSkillEffectTrans(entry)) AddEffect(entry, point, stencil);
    if (loopTime >= 0)
        loopCor = CoroutineManager::Instance()->AddCoroutine(SocialMotionManager::Instance(), LoopEffectList(loopTime));
}

void Model::SettingEffectTransDic() {
    // Filled on first use and again after SetUpperBody has cleared it, since the entries point to
    // bones of the body.
    if (m_EffectTransDic.empty()) m_EffectTransDic = EffectGroupDataManager::GetEffectTransDic(characterModel);
    if (!faceMat && headPart && !headPart->materialList.empty()) faceMat = headPart->materialList[0];
}

// Chooses the object that an effect is attached to: the shared world root, a bone of the model, or
// the parent of the model's root if the effect doesn't take the bone's rotation. Null makes the
// caller skip the entry.
Ref<SceneObject> Model::GetSkillEffectTrans(const EffectGroupData& entry) {
    if (entry.eCreate_type() == eEffectGroupCreateType::WORLD) return EffectManager::Instance()->worldEffectRoot;
    if (entry.eCreate_type() != eEffectGroupCreateType::BIND_TO_CHAR) return nullptr;
    if (entry.eRotate_type() != eEffectGroupRotateType::Changeable) return characterModel->Parent();
    const auto bone = m_EffectTransDic.find(entry.ePosition_type());
    return bone != m_EffectTransDic.end() ? bone->second : nullptr;
}

void Model::AddEffect(const EffectGroupData& entry, Ref<SceneObject> point, bool stencil) {
    const auto effect = EffectManager::Instance()->CreateEffect(entry.resource_name, false, true, point);
    if (!effect) return;
    const bool inWorld = entry.eCreate_type() == eEffectGroupCreateType::WORLD;
    // The table gives a percentage, and values below 1 count as 100: with charUIScale 30, an entry
    // of 150 gives 1.5 * 30 = 45.
    const float scale = (entry.scale >= 1 ? entry.scale / 100.f : 1) * charUIScale;
    effect->SetEffectObjectRotation(Quaternion::Euler(0, inWorld ? 0 : -90, 0));
    effect->PresetEffectValues(1, scale);
    Vector3 place, angles;
    EffectGroupDataManager::GetTransformViewData(entry, characterModel->Position(), point->Position(), {}, place,
                                                 angles, false);
    const Ref<SceneObject> object = &effect->Object();
    // Only a world effect also gets the scale on its transform; a bound one is set to 1.
    CustomUtils::ResetTransform(object, place, Quaternion::Euler(angles.x, angles.y, angles.z),
                                Vector3{1, 1, 1} * (inWorld ? scale : 1));
    effect->Play();
    m_EffectList.push_back(effect);
    CustomUtils::SetLayerRecursively("UI", object);
    if (!stencil) return;
    const auto ChangeToStencilMaterial = [object] { SocialMotionManager::Instance()->UseStencilShaders(object); };
    ChangeToStencilMaterial();
    effect->OnFinishInitialize.Add(this, ChangeToStencilMaterial); // the effect's particles may still be loading
}

Routine Model::LoopEffectList(float length) {
    // The loop ends by itself once the model's root is gone.
    for (float elapsed = 0; characterModel;) {
        elapsed += Clock::DeltaTime();
        if (elapsed > length) {
            // Keeps the remainder instead of starting from 0, so the effects don't drift from the
            // clip: with a length of 2, 2.03 becomes 0.03.
            elapsed -= length;
            for (const auto& effect : m_EffectList)
                if (effect) effect->Play();
        }
        co_yield nullptr;
    }
}

void Model::ClearSocialMotionEffect() {
    // The list is emptied before the effects are destroyed. An effect may already be gone, hence
    // the check.
    for (const auto& effect : std::exchange(m_EffectList, {}))
        if (effect) Destroy(&effect->Object());
    // Without this the old loop would go on and replay the effects of the next motion at the wrong
    // interval.
    if (loopCor)
        CoroutineManager::Instance()->RemoveCoroutine(SocialMotionManager::Instance(), std::exchange(loopCor, {}));
    ResetExpression();
}

// Expressions.

void Model::InitAnimationEventListners() {
    const auto events = upperBodyPart->AnimationHit; // AnimationHit is replaced together with the upper body
    if (!events) return;
// Each row of SOCIAL_FACES connects one signal to one face. The handler column isn't used here.
#define ROW(handler, signal, face) events->signal.Add(this, [this] { ForceSetExpression(FaceType::face); });
    SOCIAL_FACES(ROW)
#undef ROW
    events->OnMotionEnd.Add(this, &Model::ResetExpression);
}

void Model::ForceSetExpression(FaceType type) {
    // The value of FaceType is the index into faces, which SetFace fills. Before the first social
    // motion there is no faceMat and the call does nothing.
    if (CanUpdate()) ShowFace(*faceMat, faces[static_cast<size_t>(type)]);
}

/*
 * Builds a figure from a character's model and lets it play clips, walk and turn. Init has to come
 * first, since it sets up the model and loads the clips that later calls play. An action either
 * runs at once or, between StartRegist and EndRegist, is queued and then played in order;
 * doesRegister decides which. Two executors keep these apart: registered holds the queue, direct
 * the current single move or turn.
 */
#include "features/marriage/ceremony/CharModelControl.h"

#include "engine/Lerp.h"
#include "engine/Template.h"
#include "engine/models/Animation.h"
#include "features/marriage/ceremony/Steps.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/FaceType.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/model/animation/StandardClips.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "user/character/CustomUtilsAttacks.h"

#include <numbers>

COMPONENT(CharModelControl);

using namespace Constants::CommonAnimation;
using Bundle = AssetBundleSubName::PublicAnimation;
using enum AnimationLayers;
using enum WrapMode;

namespace {

constexpr float Speed = 3, FadeTime = 0.1f; // world units per second; seconds

Vector3 ForwardOf(const SceneObject& model) { return model.Rotation() * Vector3{0, 0, 1}; }

// Turns a direction into pitch and yaw in degrees: {-1, 0, 0} gives pitch 0 and yaw -90. A zero
// vector has no direction and leaves the model as it is.
void SetForward(SceneObject& model, Vector3 forward) {
    constexpr float degree = std::numbers::pi_v<float> / 180;
    if (forward == Vector3{}) return;
    const float pitch = std::atan2(-forward.y, std::hypot(forward.x, forward.z));
    model.SetRotation(Quaternion::Euler(pitch / degree, std::atan2(forward.x, forward.z) / degree, 0));
}

// A time of 0 counts as over, which avoids a division by zero and makes moves and turns without a
// duration jump to their end.
float Share(float elapsed, float whole) { return whole > 0 ? std::clamp(elapsed / whole, 0.f, 1.f) : 1; }

class MovingProcess : public Process {
public:
    MovingProcess(Ref<SceneObject> moved, Vector3 destPos, bool ignoreZ)
        : moved(moved), destPos(destPos), ignoreZ(ignoreZ) {}
    void StartTask() override {
        // Read when the move starts rather than in the constructor, since queued moves are created
        // before the earlier ones have run.
        startPos = moved->LocalPosition();
        Vector3 way = destPos - startPos;
        // Leaves z out of the duration only; Update still moves along z. A way of {3, 0, 4} takes
        // 1 second instead of 1.67.
        if (ignoreZ) way.z = 0;
        movingTime = way.Length() / Speed;
    }
    void Update(float dt) override {
        elapsedTime += dt;
        moved->SetLocalPosition(Lerp(startPos, destPos, Share(elapsedTime, movingTime)));
        if (elapsedTime > movingTime) SetState(ProcessState::Finish);
    }
    void StopTask() override {}

private:
    Ref<SceneObject> moved;
    Vector3 startPos, destPos;
    bool ignoreZ;
    float movingTime = 0, elapsedTime = 0;
};

/// Turns by a fraction of the remaining angle in each frame, so that the movement slows down towards the end.
class RotatingProcess : public Process {
public:
    RotatingProcess(Ref<SceneObject> model, Vector3 direction, float rotatingTime)
        : model(model), direction(direction), rotatingTime(rotatingTime) {}
    void StartTask() override {}
    void Update(float dt) override {
        elapsedTime += dt;
        // The blend starts from the current direction each time. With a rotatingTime of 1 and
        // frames of 0.25 seconds, it closes 25, 50, 75 and then 100 percent of the gap that is
        // left, so it ends in direction itself.
        SetForward(*model, Lerp(ForwardOf(*model), direction, Share(elapsedTime, rotatingTime)));
        if (elapsedTime > rotatingTime) SetState(ProcessState::Finish);
    }
    void StopTask() override {}

private:
    Ref<SceneObject> model;
    Vector3 direction;
    float rotatingTime, elapsedTime = 0;
};

} // namespace

void CharModelControl::Init(std::shared_ptr<CharacterAssemblyData> assembly, GenderType gender, JobBaseType job,
                            WeaponType weapon) {
    assemblyData = std::move(assembly);
    model = assemblyData->characterModel;
    // Model and shadow hang below viewObj, so SetActive hides both while this component's own
    // object stays active.
    viewObj = SceneObject::Create("ViewObj", &Object());
    CustomUtils::SetChildTransform(model, viewObj, {}, Quaternion::Euler(0, 180, 0));
    CustomUtils::CreateChildObject(BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
                                       AssetBundleGroupName::PublicCommon, Constants::shadowPrefab_String),
                                   viewObj);
    LoadClips(gender, job, weapon);

    const auto hits = model->Get<AnimationHit>() ? model->Get<AnimationHit>() : model->Add<AnimationHit>();
    const std::pair<AnimationHit::EventTrigger*, FaceType> faces[] = {
        {&hits->OnMotionEnd, FaceType::Normal},          {&hits->OnSocialstd, FaceType::Normal},
        {&hits->OnSocial_1_debuff, FaceType::Debuff_1},  {&hits->OnSocial_2_debuff, FaceType::Debuff_2},
        {&hits->OnSocialAction, FaceType::Action},       {&hits->OnSocialDamage, FaceType::Damage},
        {&hits->OnSocialDeath, FaceType::Death},         {&hits->OnSocialSmile, FaceType::Smile}};
    for (const auto& [trigger, face] : faces)
        trigger->Add(this, [this, face] {
            // The face's number is the index of its texture, so facialExpressions must follow the
            // order of FaceType.
            if (assemblyData->headMaterial)
                assemblyData->headMaterial->SetMainTexture(assemblyData->facialExpressions[static_cast<size_t>(face)]);
        });
}

void CharModelControl::SetActive(bool on) { viewObj->SetActive(on); }

// Animation clips.

void CharModelControl::LoadAnimation(const std::string& clipName, std::string_view subBundleName, AnimationLayers layer,
                                     WrapMode wrapMode) {
    const auto clip =
        clipName.empty() ? nullptr : CharacterGenerator::Instance()->GetAnimationClip(clipName, subBundleName);
    const auto player = assemblyData->characterAnimation;
    // A clip that is already loaded keeps its first wrap mode and layer.
    if (!clip || !player || player->State(clipName)) return;
    const auto state = player->AddClip(clip, clipName);
    state->wrapMode = wrapMode;
    state->layer = static_cast<int>(layer);
}

void CharModelControl::LoadClips(GenderType gender, JobBaseType job, WeaponType weapon) {
    LoadAnimation(IdleRightString, Bundle::STD, BasicMovementLayer, Loop);
    LoadAnimation(IdleLeftString, Bundle::STD, BasicMovementLayer, Loop);
    for (const StandardClip& each : standardClips) LoadAnimation(each.name, Bundle::STD, each.layer, each.wrapMode);
    const auto player = assemblyData->characterAnimation;
    // Confines the flinch to these bones, so that the rest of the body can go on with another
    // clip; bones that the model lacks are skipped.
    if (const auto flinch = player ? player->State(damageString) : nullptr)
        for (const char* name :
             {Constants::blendTransformName, Constants::leftHandParentName, Constants::rightHandParentName})
            if (const auto bone = CustomUtils::FindChildByName(model, name)) flinch->AddMixingTransform(bone);

    const std::string suffix = gender == GenderType::MALE ? "M" : "W";
    LoadAnimation(jumpUpString + suffix, Bundle::STD, BasicMovementLayer, ClampForever);
    LoadAnimation(jumpDownString + suffix, Bundle::STD, BasicMovementLayer, ClampForever);

    // Kept for PlayAnimation, because the run clip depends on weapon and job.
    runClipName = Constants::GetRunAnimationName(weapon, job);
    LoadAnimation(runClipName, Bundle::STD, BasicMovementLayer, Loop);
    LoadAnimation(Constants::GetIdle2AnimationName(weapon, job), Bundle::STD, ExtraAnimationLayer, Once);
    LoadAnimation(Constants::GetBattleIdleAnimationName(weapon, job), Bundle::STD, BasicMovementLayer, Loop);
    for (const int skill : CustomUtils::GetBasicAttackSkillIDList(job, weapon)) LoadAttackClip(skill);
}

void CharModelControl::LoadAttackClip(int skillId) {
    // The skill leads to a second record through its resource number, and that record's Sequence
    // names the clip. If either lookup finds nothing, no clip is loaded.
    const SkillData* skill = SkillDataManager::Instance()->GetData_SkillData(skillId, [] {});
    const GlobalMobData* look =
        skill ? GlobalMobDataManager::Instance()->GetMobDataByNo(skill->resource, [] {}) : nullptr;
    if (look) LoadAnimation(look->Sequence, Bundle::ATK, AttackLayer, Once);
}

void CharModelControl::PlayAnimation(AnimationType type, bool doCrossFade) {
    // A type other than these three becomes an empty name, for which the overload below plays
    // nothing.
    PlayAnimation(type == Run ? runClipName : type == Idle_L ? IdleLeftString : type == Idle_R ? IdleRightString : "",
                  doCrossFade);
}

void CharModelControl::PlayAnimation(const std::string& clipName, bool doCrossFade) {
    // The name is captured by value, as the queued step may run after the caller's string is gone.
    if (doesRegister)
        return registered.AddProcess(Now([this, clipName, doCrossFade] { PlayAnimation(clipName, doCrossFade); }));
    const auto player = assemblyData->characterAnimation;
    if (!player || clipName.empty()) return;
    if (!doCrossFade) player->Play(clipName);
    else if (player->IsPlaying(clipName)) player->CrossFadeAnew(clipName, FadeTime);
    else player->CrossFade(clipName, FadeTime);
}

// Recording.

void CharModelControl::StartRegist() {
    registered.StopProcess();
    doesRegister = true;
}

void CharModelControl::EndRegist() {
    // Must come before StartProcess: a replayed PlayAnimation checks this flag and would queue
    // itself again.
    doesRegister = false;
    registered.StartProcess(true);
}

// Stops the queue only; a direct move or turn goes on.
void CharModelControl::StopRegistered() { registered.StopProcess(); }

// A direct walk followed by a direct turn is cut off by the turn, so a sequence has to be
// recorded. PlayAnimation doesn't pass through here and interrupts neither.
void CharModelControl::Do(std::shared_ptr<Process> step) {
    if (doesRegister) return registered.AddProcess(std::move(step));
    direct.StopProcess(); // the figure performs only one action at a time
    direct.AddProcess(std::move(step));
    direct.StartProcess(true);
}

void CharModelControl::GoToPosWithSpeed(Vector3 destination, bool ignoreZ) {
    // Moves the whole object, while turns rotate only the model inside it.
    Do(std::make_shared<MovingProcess>(&Object(), destination, ignoreZ));
}

void CharModelControl::ViewDirection(Vector3 direction, float rotatingTime) {
    Do(std::make_shared<RotatingProcess>(model, direction, rotatingTime));
}

void CharModelControl::ViewIdleDirection(bool left, float rotatingTime) {
    // Mostly towards -z, with a slight turn to the side: 1 / 3.732 is the tangent of 15 degrees,
    // so left gives a yaw of -165 and right 165.
    ViewDirection({left ? -1.f : 1.f, 0, -3.732f}, rotatingTime);
}

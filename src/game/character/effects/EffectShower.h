#pragma once
#include "engine/SceneObject.h"
#include "game/effects/IEffectAsyncCallbackReciever.h"
#include "ground/data/tables/skills/EffectGroupData.h"

#include <map>
#include <optional>

class ACharacterMovement;
class EffectPlayer;
struct AdditionalArrayData;
struct SkillData;

/// The points of a character to which effects can be attached.
struct SkillEffectEnv {
    void SetValues(Ref<SceneObject> model, Ref<SceneObject> ui, Ref<ACharacterMovement> movement);
    Ref<SceneObject> GetTargetTransform(eEffectGroupPositionType type) const;
    Ref<SceneObject> GetBone(const EffectGroupData& row) const; // null if the model doesn't have this bone
    /// Positions the effect player of a row, which is a child of the row's bone, for the direction in which the
    /// character is facing.
    void Place(EffectPlayer& player, const EffectGroupData& row, Vector3 attackArea, bool offsetFlip) const;

    std::map<eEffectGroupPositionType, Ref<SceneObject>> modelBoneDic;
    Ref<ACharacterMovement> moveManager;
    Ref<SceneObject> modelRoot, uiRoot, worldEffectRoot;
};

/// One hit area of a skill: number 0 is the skill's own, the others are those of later stages.
struct AttackAreaCaculator {
    int attackAreaNumber = 0;
    const SkillData* skillData = nullptr;
    const AdditionalArrayData* extraAttackAreaData = nullptr;

    Rect GetSkillAreaRect(const SkillEffectEnv& env) const;
};

/// Shows one row of an effect group on a character. The effect is loaded when it is first shown, and destroyed with
/// this object.
class EffectShower final : public Mortal, public IEffectAsyncCallbackReciever {
public:
    /// `skillEffectEnv` must outlive this object.
    EffectShower(const EffectGroupData& effectGroup, const SkillEffectEnv& skillEffectEnv,
                 std::optional<AttackAreaCaculator> attackAreaCaculator, std::string overwriteResource);
    EffectShower(const EffectShower&) = delete;
    ~EffectShower();

    eStartType GetStartType() const { return effectGroup.eStart_type(); }
    bool IsListeningDoHitOfNumber(int attackAreaNumber) const;
    void ShowEffectAsync() { Show(false); }
    void ShowEffectLoopAsync() { Show(true); }
    void StopEffect(bool destroy);

    void Callback(Ref<SceneObject> effectTemplate, bool autoPlay, float delay) override;

private:
    void Show(bool loop);

    const EffectGroupData& effectGroup;
    const SkillEffectEnv& skillEffectEnv;
    std::optional<AttackAreaCaculator> attackAreaCaculator;
    std::string overwriteResource; // if not empty, this effect is loaded instead of the row's own
    Ref<SceneObject> bone;
    Ref<EffectPlayer> effectPlayer;
    bool isLoop = false, playState = false;
};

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

/// Where on a character its effects can hang.
struct SkillEffectEnv {
    void SetValues(Ref<SceneObject> model, Ref<SceneObject> ui, Ref<ACharacterMovement> movement);
    Ref<SceneObject> GetTargetTransform(eEffectGroupPositionType type) const;
    Ref<SceneObject> GetBone(const EffectGroupData& row) const; // absent if the model lacks it
    /// Places the player of a row, below that bone, for the way the character faces now.
    void Place(EffectPlayer& player, const EffectGroupData& row, Vector3 attackArea, bool offsetFlip) const;

    std::map<eEffectGroupPositionType, Ref<SceneObject>> modelBoneDic;
    Ref<ACharacterMovement> moveManager;
    Ref<SceneObject> modelRoot, uiRoot, worldEffectRoot;
};

/// One hit area of a skill: its own, which is number 0, or that of a later stage.
struct AttackAreaCaculator {
    int attackAreaNumber = 0;
    const SkillData* skillData = nullptr;
    const AdditionalArrayData* extraAttackAreaData = nullptr;

    Rect GetSkillAreaRect(const SkillEffectEnv& env) const;
};

/// Shows one row of an effect group on a character. It loads the effect at its first show, and takes it along when it
/// goes.
class EffectShower final : public Mortal, public IEffectAsyncCallbackReciever {
public:
    /// The environment must outlast it.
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
    std::string overwriteResource; // loaded in place of the row's own, unless empty
    Ref<SceneObject> bone;
    Ref<EffectPlayer> effectPlayer;
    bool isLoop = false, playState = false;
};

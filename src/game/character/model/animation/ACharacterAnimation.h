#pragma once
#include "engine/models/Animation.h"
#include "ground/data/tables/sets/AnimationDefaultGroup.h"

#include <functional>
#include <unordered_map>

class AnimationHit;
struct CharacterStateContainer;

/// Plays the clips of a character's model in the field, with callbacks at their end. If the model or the clip is
/// missing, nothing happens, and functions return false or 0.
class ACharacterAnimation : public Component {
public:
    using Action = std::function<void()>;
    static constexpr char animEvent_DoHit[] = "DoHit";
    static constexpr char animEvent_AttackEnd[] = "AttackEnd";
    static constexpr char animEvent_EffectStart[] = "EffectStart";

    Ref<Animation> anim;
    std::shared_ptr<CharacterStateContainer> CharacterState; // null for monsters and pets
    // true during a social motion, or the motion after upgrading a weapon or pet
    bool isPlayingMotion = false;
    std::string runString = "Run", walkString = "Walk", idleString = "Idle", idleString2 = "Idle", battleIdleString;
    std::string attackString = "Attack", deathString = "Die", hitString = "Damage", castingString = "Casting";
    std::string jumpUpString = "Run", jumpDownString = "Run";
    // the name of the clip that was cross-faded last
    const std::string& BasicAnimationString() const { return basicAnimationString; }

    /// Call when the model is ready. Until then, the component is disabled.
    virtual void Init(Ref<Animation> animation);
    virtual void SetAnimations() = 0;
    virtual void InitAnimationEventListners(const Ref<AnimationHit>& target) {}

    // Speed.
    float PlaySpeed() const { return playSpeed; }
    void SetPlaySpeed(float speed) { playSpeed = std::max(0.001f, speed); }
    float GetTranslatedAnimationSpeed(float targetSpeed) const { return 1 / playSpeed * targetSpeed; }
    void ForceAnimationSpeed(float speed); // changes the speed of the last attack's clip
    void SetAnimationClipSpeed(const std::string& animationName, float speed);

    // Setting up clips.
    bool SetAnimation(std::string_view animationString, AnimationLayers layer, WrapMode wrapMode);
    /// Returns whether the clip already had the event. `eventTime` is a fraction of its length.
    bool CheckAnimationEvent(std::string_view animationName, std::string_view eventName, bool addEventIfNull,
                             float eventTime);
    static bool CheckAnimationEvent(const AnimationState& state, std::string_view eventName, bool addEventIfNull,
                                    float eventTime);
    void CheckAttackAnimationEvent(std::string_view animationName, bool addEventIfNull);
    static void RemoveAnimationEvent(std::string_view animationName, std::string_view eventName, Ref<Animation> player);

    /// Calls `invokeAtEnd` after the clip's length at speed 1, or after 0.1 s if the clip is missing. If this clip is
    /// already playing as the basic clip, does nothing, and never calls `invokeAtEnd`.
    void PlayAnimation(const std::string& animationString, Action invokeAtEnd = {}, float speed = 1,
                       bool useCrossfade = true, float crossfadeTime = 0.1f, std::string strInvokeAtEndKey = {});
    void BlendAnimation(std::string_view animationString);
    void StopAnimation(std::string_view animationString); // doesn't remove the clip's callback
    void StopAllAnimations();
    void SetTime(std::string_view strClipName, float fTime);
    void RemoveAnimationExtraEvent(std::string_view strCustumKey); // removes the first waiting callback with this key
    virtual Routine WaitForAnimationEnd(std::string animationString, Action invokeMethod);

    bool IsPlayingAnimation(std::string_view animationString) const;
    float GetAnimationLength(std::string_view animationString) const;
    float GetAnimationPlayTime(std::string_view animationString) const; // the clip's length at its current speed

    // Each kind of character overrides these with its own clips, if it has any.
    virtual void PlayRunAnimation() { PlayAnimation(runString); }
    virtual void PlayIdleAnimation(float speed) {}
    virtual void PlayBattleIdleAnimation(float speed) {}
    virtual void PlayJumpUpAnimation(float speed) {}
    virtual void PlayJumpDownAnimation(float speed) {}
    virtual void PlayCastingAnimation(float speed) {}
    virtual void PlayPetDeathAnimation(float speed) {}
    virtual void PlayPetVictoryAnimation(float speed) {}
    virtual void PlayWaitIdleAnimation(float speed) {}
    virtual void PlayDamageAnimation() {}
    virtual void PlayFreezeAnimation(bool play, float speed) {}
    virtual void PlayStunAnimation(bool play, float speed) {}
    virtual void PlaySleepAnimation(bool play, float speed) {}

    void OnWake() override { SetEnabled(static_cast<bool>(anim)); }
    void OnFixedStep() final;

protected:
    virtual void OnFixedUpdate() {} // called after the callbacks that were due
    Ref<AnimationState> State(std::string_view name) const { return anim ? anim->State(name) : nullptr; }

private:
    struct AnimationExtraEvent {
        double callTime;
        Action invokeAction;
        std::string m_strCustumKey;
    };
    float playSpeed = 1;
    std::unordered_map<std::string, float> animationClipSpeedDic;
    std::string basicAnimationString, currentAnimationString;
    std::vector<AnimationExtraEvent> animationEndInvokeList; // sorted by time
};

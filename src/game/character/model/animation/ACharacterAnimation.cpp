#include "game/character/model/animation/ACharacterAnimation.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

void ACharacterAnimation::Init(Ref<Animation> animation) {
    anim = animation;
    SetEnabled(true);
    SetAnimations();
}

void ACharacterAnimation::ForceAnimationSpeed(float speed) {
    if (const auto state = State(currentAnimationString)) state->speed = playSpeed * speed;
}

void ACharacterAnimation::SetAnimationClipSpeed(const std::string& animationName, float speed) {
    const auto state = State(animationName);
    if (!state) return;
    animationClipSpeedDic[animationName] = speed;
    state->speed = playSpeed * speed;
}

bool ACharacterAnimation::SetAnimation(std::string_view animationString, AnimationLayers layer, WrapMode wrapMode) {
    const auto state = State(animationString);
    if (!state) return false;
    state->wrapMode = wrapMode;
    state->layer = static_cast<int>(layer);
    return true;
}

bool ACharacterAnimation::CheckAnimationEvent(std::string_view animationName, std::string_view eventName,
                                              bool addEventIfNull, float eventTime) {
    const auto state = State(animationName);
    return state && CheckAnimationEvent(*state, eventName, addEventIfNull, eventTime);
}

bool ACharacterAnimation::CheckAnimationEvent(const AnimationState& state, std::string_view eventName,
                                              bool addEventIfNull, float eventTime) {
    if (std::ranges::count(state.clip->events, eventName, &AnimationEvent::functionName)) return true;
    if (addEventIfNull) state.clip->AddEvent({std::string(eventName), state.Length() * eventTime});
    return false;
}

void ACharacterAnimation::CheckAttackAnimationEvent(std::string_view animationName, bool addEventIfNull) {
    CheckAnimationEvent(animationName, animEvent_DoHit, addEventIfNull, 0.4f);
    CheckAnimationEvent(animationName, animEvent_AttackEnd, addEventIfNull, 0.7f);
    CheckAnimationEvent(animationName, animEvent_EffectStart, addEventIfNull, 0.1f);
}

void ACharacterAnimation::RemoveAnimationEvent(std::string_view animationName, std::string_view eventName,
                                               Ref<Animation> player) {
    if (const auto clip = player ? player->GetClip(animationName) : nullptr)
        std::erase_if(clip->events, [&](const AnimationEvent& each) { return each.functionName == eventName; });
}

void ACharacterAnimation::PlayAnimation(const std::string& animationString, Action invokeAtEnd, float speed,
                                        bool useCrossfade, float crossfadeTime, std::string strInvokeAtEndKey) {
    float delay = 0.1f;
    if (const auto state = State(animationString)) {
        const auto layer = static_cast<AnimationLayers>(state->layer);
        if (useCrossfade) {
            if (state->IsPlaying() && layer == AnimationLayers::BasicMovementLayer &&
                basicAnimationString == animationString)
                return;
            anim->CrossFadeAnew(animationString, crossfadeTime);
            basicAnimationString = animationString;
        } else {
            anim->Stop(animationString);
            anim->Play(animationString);
        }
        const auto factor = animationClipSpeedDic.find(animationString);
        state->speed = (factor != animationClipSpeedDic.end() ? factor->second : 1) * speed;
        if (layer == AnimationLayers::AttackLayer) currentAnimationString = animationString;
        delay = state->Length();
    }
    if (!invokeAtEnd) return;
    const double due = Clock::Time() + delay;
    const auto later = std::ranges::upper_bound(animationEndInvokeList, due, {}, &AnimationExtraEvent::callTime);
    animationEndInvokeList.insert(later, {due, std::move(invokeAtEnd), std::move(strInvokeAtEndKey)});
}

void ACharacterAnimation::OnFixedStep() {
    const Ref<ACharacterAnimation> self = this; // a callback may destroy the character
    auto& pending = animationEndInvokeList;
    while (self && !pending.empty() && pending.front().callTime <= Clock::Time()) {
        const Action action = std::move(pending.front().invokeAction);
        pending.erase(pending.begin());
        action();
    }
    if (self) OnFixedUpdate();
}

void ACharacterAnimation::RemoveAnimationExtraEvent(std::string_view strCustumKey) {
    const auto found = std::ranges::find(animationEndInvokeList, strCustumKey, &AnimationExtraEvent::m_strCustumKey);
    if (found != animationEndInvokeList.end()) animationEndInvokeList.erase(found);
}

Routine ACharacterAnimation::WaitForAnimationEnd(std::string animationString, Action invokeMethod) {
    co_yield YieldInstructionCache::WaitForSeconds(GetAnimationLength(animationString));
    if (invokeMethod) invokeMethod();
}

void ACharacterAnimation::BlendAnimation(std::string_view animationString) {
    if (anim) anim->Blend(animationString);
}

void ACharacterAnimation::StopAnimation(std::string_view animationString) {
    if (anim) anim->Stop(animationString);
}

void ACharacterAnimation::StopAllAnimations() {
    if (anim) anim->Stop();
}

void ACharacterAnimation::SetTime(std::string_view strClipName, float fTime) {
    if (const auto state = State(strClipName)) state->time = fTime;
    else OrvaneUIManager::DebugBreakPopup(Format("FAIL : SetTime : Cannot find animation({0}).", strClipName));
}

bool ACharacterAnimation::IsPlayingAnimation(std::string_view animationString) const {
    return anim && anim->IsPlaying(animationString);
}

float ACharacterAnimation::GetAnimationLength(std::string_view animationString) const {
    const auto state = State(animationString);
    return state ? state->Length() : 0;
}

float ACharacterAnimation::GetAnimationPlayTime(std::string_view animationString) const {
    const auto state = State(animationString);
    return state ? state->Length() / state->speed : 0;
}

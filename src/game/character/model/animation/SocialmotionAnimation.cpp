#include "game/character/model/animation/SocialmotionAnimation.h"

#include "engine/Clock.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/SocialValues.h"

using enum E_SOCIALMOTION_ANIMCLIP_TYPE;

COMPONENT(SocialmotionAnimation);

bool SocialmotionAnimation::IsDuoMain() const {
    return m_PlayData->m_Data->m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::DUO &&
           m_PlayData->m_ePlayType == E_SOCIAL_MOTION_PLAY_TYPE::MAIN;
}

const SocialMotionAnimClip* SocialmotionAnimation::CurrentStep() const {
    return m_nCurrIndex < m_AnimationList.size() ? &m_AnimationList[m_nCurrIndex] : nullptr;
}

void SocialmotionAnimation::CreateAnimationList() {
    if (std::exchange(m_bWrited, true)) return;
    const SocialMotionPlayData& play = *m_PlayData;
    const SocialMotionData& data = *play.m_Data;
    const auto addSide = [&](const std::string& first, bool turn, const std::string& second) {
        AddAnimation(first);
        if (turn) m_AnimationList.push_back({ROTATION});
        AddAnimation(second);
    };
    if (data.m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::SOLO)
        AddAnimation(data.m_strAnimationClip_Caster_1());
    else if (!IsDuoMain()) AddAnimation(data.m_strAnimationClip_Interidle_1());
    else if (play.m_nPlayTargetCid == play.m_nCatserCid)
        addSide(data.m_strAnimationClip_Caster_1(), data.m_bRotateClip_1_Catser(), data.m_strAnimationClip_Caster_2());
    else if (play.m_nPlayTargetCid == play.m_nTargetCid)
        addSide(data.m_strAnimationClip_Target_1(), data.m_bRotateClip_1_Target(), data.m_strAnimationClip_Target_2());
}

// Adds a clip for the character that plays this motion.
void SocialmotionAnimation::AddAnimation(const std::string& name) {
    if (name == "0") return;
    if (!m_PlayerAnimation->TryGetClip(name)) m_Player->SetSocialMotion(*m_PlayData->m_Data);
    const auto clip = m_PlayerAnimation->TryGetClip(name);
    if (!clip) return;
    m_AnimationList.push_back({ANIMATION, name, 0, m_fLength, m_fLength + clip->length});
    m_fLength += clip->length;
}

void SocialmotionAnimation::Play(const Ref<PlayerCharacterInit>& Player) {
    Reset();
    ClearEvents();
    m_Player = Player;
    m_PlayerAnimation = m_Player->playerAnimation;
    m_PlayerSocialMotion = m_Player->playerSocialMotion;
    m_PlayerMovement = m_Player->playerMovement;

    const SocialMotionPlayData& play = *m_PlayData;
    if (play.m_ePlayType == E_SOCIAL_MOTION_PLAY_TYPE::WAIT) m_PlayerMovement->ShowMotionByAngle(play.m_nDirection, 0);
    else if (play.m_nPlayTargetCid == play.m_nCatserCid)
        m_PlayerMovement->ShowMotionByAngle(play.m_nDirection, play.m_Data->m_nAngle_Caster());
    else if (play.m_nPlayTargetCid == play.m_nTargetCid)
        m_PlayerMovement->ShowMotionByAngle(play.m_nDirection, play.m_Data->m_nAngle_Target());

    CreateAnimationList();
    m_OnFinish.Add(m_PlayerSocialMotion.Get(), &PlayerSocialMotion::CheckFinishSocialMotion);
    m_Player->OnResumeCharacter.Add(this, &SocialmotionAnimation::OnResumeCharacter);
    m_OnPlay();
    PlayCurrClip();
    if (IsDuoMain()) m_KeepRoutine = CoroutineManager::Instance()->AddCoroutine(this, ProcessKeep());
}

void SocialmotionAnimation::Play() {
    if (m_PlayerAnimation && m_PlayerMovement && m_PlayerSocialMotion) Play(m_Player);
}

void SocialmotionAnimation::OnResumeCharacter() {
    if (m_bPlaying) PlayCurrClip();
}

void SocialmotionAnimation::PlayCurrClip() {
    m_bPlaying = true;
    const SocialMotionAnimClip* step = CurrentStep();
    if (!step) return;
    if (step->m_eType == ROTATION) {
        if (m_PlayerMovement)
            m_PlayerMovement->StartMotionByAngle(m_PlayData->m_nDirection, step->m_nAngle,
                                                 Constants::D_SOCIALMOTION_ROTATION_TIME);
        NextStep();
    } else if (m_Player && m_Player->m_bAlreadyCharacterCallBackCalled) {
        PlayCurrAnimation(*step);
    }
}

void SocialmotionAnimation::PlayCurrAnimation(const SocialMotionAnimClip& step) {
    RemoveEndCallback();
    // the model was rebuilt and has lost its clips
    if (!m_PlayerAnimation->TryGetClip(step.m_strName)) m_Player->SetSocialMotion(*m_PlayData->m_Data);
    const bool fades = IsDuoMain() && m_PlayData->m_Data->m_eLoopType() == E_SOCIAL_MOTION_LOOP_TYPE::ONCE;
    m_PlayerAnimation->PlayAnimation(step.m_strName, Bound(this, [this] { NextStep(); }), 1, fades, 0.2f,
                                     step.m_strName);
    m_PlayerAnimation->SetTime(step.m_strName, std::max(0.f, m_fTimer - step.m_fStartTime));
}

void SocialmotionAnimation::RemoveEndCallback() {
    const SocialMotionAnimClip* step = CurrentStep();
    if (step && step->m_eType == ANIMATION && m_PlayerAnimation)
        m_PlayerAnimation->RemoveAnimationExtraEvent(step->m_strName);
}

// A step ends when its clip calls back or when its time is over, whichever comes first.
void SocialmotionAnimation::OnFrame() {
    if (!m_bPlaying) return;
    m_fTimer += Clock::DeltaTime();
    if (!CurrentStep()) return Destroy();
    if (m_fTimer < CurrentStep()->m_fEndTime) return;
    RemoveEndCallback();
    NextStep();
}

void SocialmotionAnimation::NextStep() {
    m_nCurrIndex++;
    CurrentStep() ? PlayCurrClip() : EndAnimation();
}

void SocialmotionAnimation::EndAnimation() {
    Reset();
    m_OnFinish();
}

void SocialmotionAnimation::Reset() {
    RemoveEndCallback();
    m_nCurrIndex = 0;
    m_bPlaying = false;
    m_fTimer = 0;
}

void SocialmotionAnimation::Stop() {
    const SocialMotionAnimClip* step = CurrentStep();
    if (step && step->m_eType == ANIMATION && m_PlayerAnimation && m_Player->m_bAlreadyCharacterCallBackCalled)
        m_PlayerAnimation->StopAnimation(step->m_strName);
    Reset();
    m_OnStop();
    ClearEvents();
}

void SocialmotionAnimation::Destroy() {
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
    m_bKeep = false;
    m_KeepRoutine = nullptr;
    Reset();
    ClearEvents();
    ::Destroy(Ref(&Object()));
}

void SocialmotionAnimation::ClearEvents() {
    if (m_PlayerSocialMotion) m_OnFinish.RemoveOwner(m_PlayerSocialMotion.Get());
    if (m_Player) m_Player->OnResumeCharacter.RemoveOwner(this);
}

Routine SocialmotionAnimation::ProcessKeep() {
    const auto state = m_Player->characterState;
    m_bKeep = true;
    state->movementState = MovementStates::None;
    co_yield CoroutineManager::Wait(Constants::D_SOCIALMOTION_KEEP_TIME);
    m_bKeep = false;
    state->movementState = MovementStates::Idle;
}

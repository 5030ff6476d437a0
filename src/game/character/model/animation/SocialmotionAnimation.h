#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <vector>

class PlayerAnimation;
class PlayerBaseMovement;
class PlayerCharacterInit;
class PlayerSocialMotion;
struct SocialMotionPlayData;

enum class E_SOCIALMOTION_ANIMCLIP_TYPE : int { ANIMATION = 0, ROTATION = 1 };

/// A step of a social motion: a clip, or a rotation of the model.
struct SocialMotionAnimClip {
    E_SOCIALMOTION_ANIMCLIP_TYPE m_eType;
    std::string m_strName;
    int m_nAngle = 0;
    float m_fStartTime = 0, m_fEndTime = 0; // seconds since the start of the motion
};

/// Plays a social motion on one character, step by step. Has its own clock, so that a character who was paused
/// continues at the right place.
class SocialmotionAnimation : public Component {
public:
    Signal<> m_OnPlay, m_OnFinish, m_OnStop;
    bool m_bKeep = false; // true at the start of a motion for two, while the character can't move

    void Init(std::shared_ptr<SocialMotionPlayData> PlayData) { m_PlayData = std::move(PlayData); }
    void Play(const Ref<PlayerCharacterInit>& Player);
    void Play(); // can be called again on the same character
    void Stop();
    void Destroy(); // also destroys this component's object
    void Reset();
    void OnResumeCharacter();

    void OnFrame() override;

private:
    void CreateAnimationList();
    void AddAnimation(const std::string& name);
    const SocialMotionAnimClip* CurrentStep() const;
    void PlayCurrClip();
    void PlayCurrAnimation(const SocialMotionAnimClip& step);
    void RemoveEndCallback();
    void NextStep();
    void EndAnimation();
    void ClearEvents();
    bool IsDuoMain() const;
    Routine ProcessKeep();

    std::shared_ptr<SocialMotionPlayData> m_PlayData;
    Ref<PlayerCharacterInit> m_Player;
    Ref<PlayerAnimation> m_PlayerAnimation;
    Ref<PlayerSocialMotion> m_PlayerSocialMotion;
    Ref<PlayerBaseMovement> m_PlayerMovement;
    std::vector<SocialMotionAnimClip> m_AnimationList;
    size_t m_nCurrIndex = 0;
    float m_fLength = 0, m_fTimer = 0;
    bool m_bPlaying = false, m_bWrited = false;
    Routine m_KeepRoutine;
};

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

/// A step of a social motion: a clip, or a turn of the model.
struct SocialMotionAnimClip {
    E_SOCIALMOTION_ANIMCLIP_TYPE m_eType;
    std::string m_strName;
    int m_nAngle = 0;
    float m_fStartTime = 0, m_fEndTime = 0; // seconds from the motion's start
};

/// Plays one social motion on one character, step by step. It keeps a clock of its own, so that a character who was
/// paused goes on where the motion stands by then.
class SocialmotionAnimation : public Component {
public:
    Signal<> m_OnPlay, m_OnFinish, m_OnStop;
    bool m_bKeep = false; // a motion for two holds the character still for a moment

    void Init(std::shared_ptr<SocialMotionPlayData> PlayData) { m_PlayData = std::move(PlayData); }
    void Play(const Ref<PlayerCharacterInit>& Player);
    void Play(); // again, on the same character
    void Stop();
    void Destroy(); // with its object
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

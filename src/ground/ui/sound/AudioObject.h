#pragma once
#include "ground/ui/sound/SoundPlayData.h"

class AudioChannel;
class AudioGroup;
class AudioSource;
struct AudioClip;

enum class E_SOUND_FADE_PROCESS : int { STOP = 0, PAUSE = 1 }; // what a fade-out ends in

/// One of a channel's players. It follows its group's and its channel's volume in each frame; fades take real time.
class AudioObject : public Component {
public:
    Ref<AudioChannel> m_AudioChannel;
    Ref<AudioSource> audioSource; // its pitch, pan and spatial blend may change while it plays
    const SoundPlayData& m_Data() const { return data; }
    float FadeVolume = 1;
    bool Mute = false;
    float VolumeTotal() const;
    bool MuteTotal() const;
    std::shared_ptr<AudioClip> curAudioClip() const;

    /// Takes a request's place, group and volume; what it plays goes on.
    void SetPlayData(const SoundPlayData& Data);
    void Play(std::shared_ptr<AudioClip> clip, bool loop);
    void PlayOneShot(std::shared_ptr<AudioClip> clip, float volume); // over what it plays
    void Stop();                                                     // and goes back to its channel
    void Pause();
    void Resume();
    bool IsPlaying() const { return isPlay; }
    bool IsPause() const { return isPause; }
    double audioTime = 0; // seconds played

    void FadeIn() { FadeTo(1, data.m_fFadeInTime); }
    void FadeInAndResume() {
        Resume();
        FadeIn();
    }
    void FadeOutAndStop() { FadeOut(E_SOUND_FADE_PROCESS::STOP); }
    void FadeOutAndPause() { FadeOut(E_SOUND_FADE_PROCESS::PAUSE); }
    bool m_bFadingOut() const { return fade && fadeTarget == 0; }
    bool IsEnding() const { return m_bFadingOut() && m_eFadeProcess == E_SOUND_FADE_PROCESS::STOP; }

    void OnWake() override;
    void OnFrame() override;
    void OnAfterFrame() override { ApplyVolume(); }

private:
    void ApplyVolume();
    void FadeOut(E_SOUND_FADE_PROCESS end);
    void FadeTo(float fTo, float fTime);
    void EndFade();
    Routine Fade(float from, double began, float seconds);

    SoundPlayData data;
    Ref<AudioGroup> m_AudioGroup;
    bool isPlay = false, isPause = false;
    Routine fade;
    float fadeTarget = 1;
    E_SOUND_FADE_PROCESS m_eFadeProcess{};
};

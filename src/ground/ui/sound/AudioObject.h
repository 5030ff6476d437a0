#pragma once
#include "ground/ui/sound/SoundPlayData.h"

class AudioChannel;
class AudioGroup;
class AudioSource;
struct AudioClip;

enum class E_SOUND_FADE_PROCESS : int { STOP = 0, PAUSE = 1 }; // what happens after a fade-out

/// Plays a sound for its channel. The volume follows those of the sound's group and channel in each frame. Fades use
/// real time.
class AudioObject : public Component {
public:
    Ref<AudioChannel> m_AudioChannel;
    Ref<AudioSource> audioSource; // pitch, pan and spatial blend can be changed during playback
    const SoundPlayData& m_Data() const { return data; }
    float FadeVolume = 1;
    bool Mute = false;
    float VolumeTotal() const;
    bool MuteTotal() const;
    std::shared_ptr<AudioClip> curAudioClip() const;

    /// Takes the place, group and volume from a request. A sound that is playing continues.
    void SetPlayData(const SoundPlayData& Data);
    void Play(std::shared_ptr<AudioClip> clip, bool loop);
    void PlayOneShot(std::shared_ptr<AudioClip> clip, float volume); // in addition to the current sound
    void Stop();                                                     // also returns this object to its channel
    void Pause();
    void Resume();
    bool IsPlaying() const { return isPlay; }
    bool IsPause() const { return isPause; }
    double audioTime = 0; // time played in seconds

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

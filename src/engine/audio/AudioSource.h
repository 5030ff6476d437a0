#pragma once
#include "engine/Component.h"

struct AudioClip;
namespace Speaker {
class Voice;
}

/// The place from which sounds are heard; the listener enabled last counts. Without one, distance doesn't matter.
class AudioListener : public Component {
public:
    void OnEnable() override;
};

/// Plays its clip, and one-shot clips on top of it. The position in the clip follows real time, even without a sound
/// device. It stops when it is disabled, and is silent while the app is in the background.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    std::shared_ptr<AudioClip> clip;
    bool loop = false, mute = false;
    float volume = 1, pan = 0, pitch = 1;
    float spatialBlend = 1;                   // 0: equally loud everywhere; 1: depends on x and y
    float minDistance = 1, maxDistance = 500; // full volume up to minDistance, silent from maxDistance
    int priority = 128;

    void Play(float delay = 0, float fromSeconds = 0);
    /// Plays a clip once on top of the current one, with its own volume and this source's other settings.
    void PlayOneShot(std::shared_ptr<AudioClip> once, float loudness);
    void Stop();
    void SetPaused(bool on);
    bool IsPlaying() const; // also true during the delay and while paused
    float Time() const;

    void OnLateFrame() override { Update(); }
    void OnDisable() override { Stop(); }
    void OnPause(bool on) override;

private:
    bool IsInClip() const;
    void Advance();
    void Update();
    std::vector<Ref<AudioSource>> over; // for one-shot clips, on the same object; they are reused
    std::unique_ptr<Speaker::Voice> voice;
    bool started = false, paused = false, inBackground = false, sounding = false;
    double position = 0, readAt = 0; // position in seconds, below 0 during the delay
};

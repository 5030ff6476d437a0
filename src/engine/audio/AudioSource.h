#pragma once
#include "engine/Component.h"

struct AudioClip;
namespace Speaker {
class Voice;
}

/// The ear that placed sounds are heard from: the one enabled last. Without one they are all near.
class AudioListener : public Component {
public:
    void OnEnable() override;
};

/// Plays its clip, and others over it that are each heard once. Where it is in the clip follows the real clock, with or
/// without a speaker. It stops when it is disabled, and is silent while the app is in the background.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    std::shared_ptr<AudioClip> clip;
    bool loop = false, mute = false;
    float volume = 1, pan = 0, pitch = 1;
    float spatialBlend = 1;                   // 0: the same everywhere; 1: by where it is, seen from the side
    float minDistance = 1, maxDistance = 500; // full volume up to the one, none from the other
    int priority = 128;

    void Play(float delay = 0, float fromSeconds = 0);
    /// Over whatever it plays, at a loudness of its own; else as this source is set now.
    void PlayOneShot(std::shared_ptr<AudioClip> once, float loudness);
    void Stop();
    void SetPaused(bool on);
    bool IsPlaying() const; // also while it waits for its delay or is paused
    float Time() const;

    void OnLateFrame() override { Update(); }
    void OnDisable() override { Stop(); }
    void OnPause(bool on) override;

private:
    bool IsInClip() const;
    void Advance();
    void Update();
    std::vector<Ref<AudioSource>> over; // on the same object; they are used again
    std::unique_ptr<Speaker::Voice> voice;
    bool started = false, paused = false, inBackground = false, sounding = false;
    double position = 0, readAt = 0; // below 0 during the delay
};

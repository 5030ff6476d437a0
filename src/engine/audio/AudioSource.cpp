#include "engine/audio/AudioSource.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Speaker.h"

COMPONENT(AudioListener);
COMPONENT(AudioSource);

static PerRun<Ref<AudioListener>> ear;

void AudioListener::OnEnable() { *ear = this; }

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::Play(float delay, float fromSeconds) {
    Stop();
    if (!clip || !ActiveAndEnabled()) return;
    started = true;
    position = delay > 0 ? -delay : fromSeconds;
    readAt = Clock::ExactRealTime();
    Update();
}

void AudioSource::Stop() {
    started = paused = false;
    Update();
}

void AudioSource::SetPaused(bool on) {
    Advance();
    paused = on;
    Update();
}

void AudioSource::OnPause(bool on) {
    Advance();
    inBackground = on;
    Update();
}

bool AudioSource::IsPlaying() const { return started && clip && (loop || position < clip->Length()); }

float AudioSource::Time() const {
    return IsPlaying() && position > 0 ? static_cast<float>(std::fmod(position, clip->Length())) : 0;
}

void AudioSource::Advance() {
    const double before = std::exchange(readAt, Clock::ExactRealTime());
    if (!started || paused || inBackground) return;
    const bool waited = position < 0;
    position += (readAt - before) * pitch;
    if (waited) position = std::min(position, 0.0); // a late frame must not cut off the beginning
}

void AudioSource::Update() {
    if (!started && !sounding) return;
    Advance();
    const bool sounds = IsPlaying() && position >= 0 && !paused && !inBackground;
    if (sounds && !voice) voice = Speaker::Voice::Make();
    if (!voice) return;
    if (sounds) {
        float gain = mute ? 0 : volume, side = pan;
        if (*ear && (*ear)->ActiveAndEnabled()) {
            const Vector3 away = Object().Position() - (*ear)->Object().Position();
            const float far = (std::hypot(away.x, away.y) - minDistance) / std::max(maxDistance - minDistance, 0.01f);
            gain *= 1 - spatialBlend * std::clamp(far, 0.f, 1.f);
            side += spatialBlend * away.x / std::max(maxDistance, 0.01f);
        }
        voice->Shape(gain, std::clamp(side, -1.f, 1.f), pitch);
    }
    if (std::exchange(sounding, sounds) == sounds) return;
    if (sounds) voice->Start(*clip, loop, Time());
    else voice->Stop();
}

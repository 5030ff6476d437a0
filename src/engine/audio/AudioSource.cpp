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
    readAt = Clock::RealTime();
    Update();
}

void AudioSource::PlayOneShot(std::shared_ptr<AudioClip> once, float loudness) {
    const auto free = std::ranges::find_if(over, [](const auto& each) { return each && !each->IsPlaying(); });
    const Ref<AudioSource> source = free != over.end() ? *free : over.emplace_back(Object().Add<AudioSource>());
    source->clip = std::move(once);
    source->volume = loudness;
    source->mute = mute;
    source->pan = pan;
    source->pitch = pitch;
    source->spatialBlend = spatialBlend;
    source->minDistance = minDistance;
    source->maxDistance = maxDistance;
    source->Play();
}

void AudioSource::Stop() {
    started = paused = false;
    for (const auto& each : over)
        if (each) each->Stop();
    Update();
}

void AudioSource::SetPaused(bool on) {
    Advance();
    paused = on;
    for (const auto& each : over)
        if (each) each->SetPaused(on);
    Update();
}

void AudioSource::OnPause(bool on) {
    Advance();
    inBackground = on;
    Update();
}

bool AudioSource::IsInClip() const { return started && clip && (loop || position < clip->Length()); }
bool AudioSource::IsPlaying() const {
    return IsInClip() || std::ranges::any_of(over, [](const auto& each) { return each && each->IsPlaying(); });
}

float AudioSource::Time() const {
    return IsInClip() && position > 0 ? static_cast<float>(std::fmod(position, clip->Length())) : 0;
}

void AudioSource::Advance() {
    const double before = std::exchange(readAt, Clock::RealTime());
    if (!started || paused || inBackground) return;
    const bool waited = position < 0;
    position += (readAt - before) * pitch;
    if (waited) position = std::min(position, 0.0); // after a late frame, the clip still starts from its beginning
}

void AudioSource::Update() {
    if (!started && !sounding) return;
    Advance();
    const bool sounds = IsInClip() && position >= 0 && !paused && !inBackground;
    if (voice && !voice->HasDevice()) {
        voice.reset();
        sounding = false; // continues on the next device
    }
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

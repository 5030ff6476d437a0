#include "ground/ui/sound/AudioObject.h"

#include "engine/Clock.h"
#include "engine/audio/AudioSource.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/AudioClipStorage.h"
#include "ground/ui/sound/AudioGroup.h"
#include "ground/ui/sound/SoundClock.h"
#include "ground/ui/sound/SoundManager.h"

void AudioObject::OnWake() {
    audioSource = Object().Add<AudioSource>();
    audioSource->minDistance = 1.5f;
    audioSource->maxDistance = 10.5f;
}

void AudioObject::OnFrame() {
    if (!isPlay || isPause) return;
    audioTime += SoundClock::SystemDeltaTime();
    if (!audioSource->IsPlaying()) Stop();
}

float AudioObject::VolumeTotal() const {
    return (m_AudioGroup ? m_AudioGroup->m_fVolumeTotal() : 1) * FadeVolume * data.m_fVolume *
           m_AudioChannel->m_fVolumeTotal();
}

bool AudioObject::MuteTotal() const { return Mute || m_AudioChannel->m_bMute; }
std::shared_ptr<AudioClip> AudioObject::curAudioClip() const { return audioSource->clip; }

void AudioObject::ApplyVolume() {
    audioSource->volume = VolumeTotal();
    audioSource->mute = MuteTotal();
}

void AudioObject::SetPlayData(const SoundPlayData& Data) {
    data = Data;
    m_AudioGroup = SoundManager::Instance()->GetAudioGroup(data.m_eAudioGroup);
    Object().SetParent(data.m_trPlace, false);
    Object().SetLocalPosition({});
}

void AudioObject::Play(std::shared_ptr<AudioClip> clip, bool loop) {
    isPlay = true;
    isPause = false;
    audioTime = 0;
    audioSource->clip = std::move(clip);
    audioSource->loop = loop;
    ApplyVolume();
    audioSource->Play(data.m_fDelay);
}

void AudioObject::PlayOneShot(std::shared_ptr<AudioClip> clip, float volume) {
    isPlay = true;
    audioSource->PlayOneShot(std::move(clip), VolumeTotal() * volume);
}

void AudioObject::Stop() {
    EndFade();
    const auto manager = SoundManager::Instance();
    if (const auto clip = std::exchange(audioSource->clip, nullptr); clip && manager)
        manager->m_Storage->OnStop(*clip, data.m_eAudioClipGroup);
    audioSource->Stop();
    isPause = false;
    if (std::exchange(isPlay, false) && m_AudioChannel) m_AudioChannel->DeactiveList_Enqueue(this);
}

void AudioObject::Pause() {
    isPause = true;
    audioSource->SetPaused(true);
}
void AudioObject::Resume() {
    isPause = false;
    audioSource->SetPaused(false);
}

void AudioObject::FadeOut(E_SOUND_FADE_PROCESS end) {
    m_eFadeProcess = end;
    FadeTo(0, data.m_fFadeOutTime);
}

void AudioObject::FadeTo(float fTo, float fTime) {
    EndFade();
    fadeTarget = fTo;
    if (const auto routines = CoroutineManager::Instance())
        fade = routines->AddCoroutine(this, Fade(FadeVolume, Clock::RealTime(), fTime), 0, false);
}

void AudioObject::EndFade() {
    const Routine running = std::exchange(fade, nullptr);
    if (const auto routines = running ? CoroutineManager::Instance() : nullptr)
        routines->RemoveCoroutine(this, running);
}

Routine AudioObject::Fade(float from, double began, float seconds) {
    for (; !Clock::Reached(began + seconds); co_yield nullptr)
        FadeVolume = std::lerp(from, fadeTarget, static_cast<float>(Clock::RealTime() - began) / seconds);
    FadeVolume = fadeTarget;
    fade = nullptr;
    if (fadeTarget == 0) m_eFadeProcess == E_SOUND_FADE_PROCESS::STOP ? Stop() : Pause();
}

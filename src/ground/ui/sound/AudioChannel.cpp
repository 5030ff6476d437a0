/*
 * Plays the sounds of one type with a limited pool of AudioObjects. Play passes a request to the
 * loader, which comes back through TryPlay with the clip; from there effects go straight to Start,
 * while PlayMusic also decides what fades, pauses or continues. A player is in the active list
 * while in use and returns through DeactiveList_Enqueue. The two music channels work together
 * through SoundManager: special music interrupts map music, which continues afterwards.
 */
#include "ground/ui/sound/AudioChannel.h"

#include "engine/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "ground/ui/sound/AudioClipLoader.h"
#include "ground/ui/sound/AudioObject.h"
#include "ground/ui/sound/SoundManager.h"

using enum E_AUDIO_CHANNEL_TYPE;

// Pool of AudioObjects.

void AudioChannel::Init(E_AUDIO_CHANNEL_TYPE eChannelType, int nMaxChannel, float fSpatialBlend) {
    m_eChannelType = eChannelType;
    m_nMaxAudioObject = nMaxChannel;
    m_fSpatialBlend = fSpatialBlend;
    // Each new object raises m_nPriority by one on its way into the pool, up to 256. A start
    // priority of 100 set before this call would be 110 after ten objects, so set it afterwards if
    // it is to count exactly.
    for (int i = 0; i < nMaxChannel; i++) AddAudioObject();
}

void AudioChannel::AddAudioObject() {
    const auto player = SceneObject::Create("AudioObject", &Object())->Add<AudioObject>();
    player->m_AudioChannel = this;
    player->audioSource->spatialBlend = m_fSpatialBlend;
    DeactiveList_Enqueue(player);
}

void AudioChannel::DeactiveList_Enqueue(Ref<AudioObject> player) {
    std::erase(m_AudioActiveObjectList, player);
    m_AudioDeactiveObjectList.push_back(player);
    m_nPriority = std::min(m_nPriority + 1, 256);
    player->Object().SetActive(false);
    // Takes the player back from wherever it was attached, so that it isn't destroyed along with
    // that place.
    player->Object().SetParent(&Object(), false);
}

Ref<AudioObject> AudioChannel::GetAudioObject() {
    m_AudioActiveObjectList = Active();
    std::erase(m_AudioDeactiveObjectList, nullptr);
    if (m_AudioDeactiveObjectList.empty()) {
        // An empty pool with too few active players means that some were destroyed, so one is
        // created anew. Otherwise the oldest sound has to go. This relies on the forced stop
        // putting its player into the pool before returning, and it passes over the replay because
        // another sound is about to start.
        if (std::ssize(m_AudioActiveObjectList) < m_nMaxAudioObject) AddAudioObject();
        else Stop(m_AudioActiveObjectList.front(), true, true);
    }
    const Ref<AudioObject> player = m_AudioDeactiveObjectList.front();
    // From here on the player is in neither list until Start adds it to the active ones.
    m_AudioDeactiveObjectList.pop_front();
    m_nPriority = std::max(m_nPriority - 1, 0);
    player->Object().SetActive(true);
    return player;
}

std::vector<Ref<AudioObject>> AudioChannel::Active() const {
    auto players = m_AudioActiveObjectList;
    std::erase(players, nullptr);
    return players;
}

/// Returns the newest one, so that a sound that replaced a fading one can be stopped too.
Ref<AudioObject> AudioChannel::Find(const std::string& strFinalKey) const {
    Ref<AudioObject> found;
    for (const auto& player : m_AudioActiveObjectList)
        if (player && player->m_Data().m_strFinalKey() == strFinalKey) found = player;
    return found;
}

Ref<AudioObject> AudioChannel::GetRecentPlayingAudio() const {
    Ref<AudioObject> found;
    for (const auto& player : m_AudioActiveObjectList)
        if (player && !player->IsEnding()) found = player;
    return found;
}

int AudioChannel::m_nPlayingAudioCount() const {
    return static_cast<int>(
        std::ranges::count_if(m_AudioActiveObjectList, [](const auto& each) { return each && !each->IsEnding(); }));
}

// Playing.

void AudioChannel::Play(const SoundPlayData& Data) {
    // TryPlay fills the filter when a sound starts, so a request whose clip never arrives blocks
    // nothing.
    if (!m_AudioFilter.contains(Data.m_strSoundFileName)) SoundManager::Instance()->m_Loader->LoadAsyncAudioClip(Data);
}

void AudioChannel::TryPlay(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip) {
    if (!Data.m_trPlace) return; // the place was destroyed while the clip was loading
    if (m_eChannelType == BGM_Map || m_eChannelType == BGM_SPECIAL) {
        PlayMusic(Data, clip);
    } else {
        // Must come before Start, as Find returns the newest sound with the key and would then
        // pick the new one.
        Stop(Data.m_strFinalKey(), false);
        Start(Data, clip, Data.m_bLoop(), 1);
    }
    m_AudioFilter.insert(Data.m_strSoundFileName);
    // Protects the clip from being dropped by the storage while it plays.
    SoundManager::Instance()->m_Storage->m_PlayingClipList.insert(clip->name);
}

Ref<AudioObject> AudioChannel::Start(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip, bool loop,
                                     float fade) {
    const Ref<AudioObject> player = GetAudioObject();
    player->SetPlayData(Data);
    // GetAudioObject has just lowered this number, so sounds started in a row get 255, 254, 253
    // and so on, if it was 256.
    player->audioSource->priority = m_nPriority;
    player->FadeVolume = fade;
    player->Play(clip, loop);
    m_AudioActiveObjectList.push_back(player);
    return player;
}

void AudioChannel::PlayMusic(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip) {
    Ref<AudioObject> player;
    for (const auto& each : Active())
        if (!player && each->m_Data().m_strSoundFileName == Data.m_strSoundFileName) player = each;
    if (player) player->SetPlayData(Data);
    // Music that is already on isn't restarted, it only takes over the new data. If it is fading
    // out, the same player is used again below.
    if (player && !player->m_bFadingOut()) return;

    if (!player) player = Start(Data, clip, true, 0);
    // Moves the player to the end, as the newest, and leaves it out of the others.
    std::erase(m_AudioActiveObjectList, player);
    const auto others = Active();
    m_AudioActiveObjectList.push_back(player);

    const auto manager = SoundManager::Instance();
    if (m_eChannelType == BGM_SPECIAL) {
        if (!others.empty() && !others.back()->IsPause() && !others.back()->m_bFadingOut())
            others.back()->FadeOutAndPause();
        player->FadeIn();
        // With a higher count, earlier special music has already paused the map music.
        if (m_nPlayingAudioCount() == 1) manager->PauseMapBGM();
        return;
    }
    if (!others.empty()) Stop(others.front(), false, false);
    if (manager->GetAudioChannel(BGM_SPECIAL)->m_nPlayingAudioCount() == 0) return player->FadeIn();
    // Special music has precedence, so the map music starts silently and goes into pause, ready to
    // be resumed.
    player->FadeVolume = 0;
    player->FadeOutAndPause();
}

// Stopping.

void AudioChannel::Stop(Ref<AudioObject> TargetObject, bool bForcedStopWithoutFade, bool bPassReplay) {
    // Lets a stop by key pass quietly if no such sound is active.
    if (!TargetObject) return;
    if (bForcedStopWithoutFade || !TargetObject->m_Data().m_bUseFadeOut()) TargetObject->Stop();
    else TargetObject->FadeOutAndStop();
    if (bPassReplay || m_eChannelType != BGM_SPECIAL) return;
    // If special music B interrupted A, stopping B resumes A, and stopping A then brings back the
    // map music.
    if (const auto waiting = GetRecentPlayingAudio()) waiting->FadeInAndResume();
    else if (const auto manager = SoundManager::Instance()) manager->RePlayMapBGM();
}

void AudioChannel::StopAll() {
    // Active returns a copy, which is needed because stopping can remove players from the list
    // during the loop.
    for (const auto& player : Active()) Stop(player, false, false);
}

void AudioChannel::StopAll(Ref<SceneObject> trPlace) {
    for (const auto& player : Active())
        if (player && player->m_Data().m_trPlace == trPlace) Stop(player, false, false);
}

void AudioChannel::Pause(const std::string& strFinalKey) {
    if (const auto player = Find(strFinalKey)) player->Pause();
}

void AudioChannel::FadeTo(float fFrom, float fTo, float fTime) {
    // Changes only its own factor of the total volume, not the user's setting. Halfway from 1 to
    // 0.2 it is 0.6, which with a user volume of 0.5 and a standard volume of 1 makes 0.3.
    const auto apply = [=, this](float t) { m_fFadeVolume = std::lerp(fFrom, fTo, t); };
    Tweens::Progress(this, fTime, apply).SetEase(Ease::Linear).SetUnscaled();
}

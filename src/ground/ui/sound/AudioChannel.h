#pragma once
#include "ground/ui/sound/SoundPlayData.h"

#include <deque>
#include <set>

class AudioObject;
struct AudioClip;

/// A type of sound, with the volume set by the user and a pool of AudioObjects that play the sounds. If all of them are
/// busy, the oldest sound is replaced.
class AudioChannel : public Component {
public:
    void Init(E_AUDIO_CHANNEL_TYPE eChannelType, int nMaxChannel, float fSpatialBlend);
    void SetPriority(int nStartPriority) { m_nPriority = nStartPriority; }

    bool m_bActive = true, m_bMute = false;
    float m_fFadeVolume = 1;
    float m_fVolume() const { return volume; } // set by the user, 0 to 1
    void SetVolume(float value) { volume = value; }
    void SetStandardVolume(float value) { m_fStandardVolume = value; }
    float m_fVolumeTotal() const { return volume * m_fFadeVolume * m_fStandardVolume; }
    void FadeTo(float fFrom, float fTo, float fTime);

    /// Loads the clip if necessary. Each file is started at most once per frame.
    void Play(const SoundPlayData& Data);
    /// Plays a loaded clip. A sound effect replaces the one with the same key; music fades over.
    void TryPlay(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip);

    /// When special music stops, the music that it had interrupted continues, unless `bPassReplay` is set.
    void Stop(Ref<AudioObject> TargetObject, bool bForcedStopWithoutFade, bool bPassReplay);
    void Stop(const std::string& strFinalKey, bool bForced) { Stop(Find(strFinalKey), bForced, false); }
    void StopAll();
    void StopAll(Ref<SceneObject> trPlace);
    void Pause(const std::string& strFinalKey);

    // These, except m_bIsPlaying, ignore sounds that are fading out before they stop.
    Ref<AudioObject> GetRecentPlayingAudio() const;
    int m_nPlayingAudioCount() const;
    bool m_bIsPlayingWithoutFadingOut() const { return m_nPlayingAudioCount() > 0; }
    bool m_bIsPlaying() const { return !Active().empty(); }

    void DeactiveList_Enqueue(Ref<AudioObject> player);
    void OnAfterFrame() override { m_AudioFilter.clear(); }

private:
    void AddAudioObject();
    Ref<AudioObject> GetAudioObject();
    Ref<AudioObject> Start(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip, bool loop, float fade);
    void PlayMusic(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip);
    Ref<AudioObject> Find(const std::string& strFinalKey) const;
    /// Returns a copy of the list, without AudioObjects that were destroyed together with their place.
    std::vector<Ref<AudioObject>> Active() const;

    E_AUDIO_CHANNEL_TYPE m_eChannelType{};
    int m_nMaxAudioObject = 0, m_nPriority = 256;
    float m_fSpatialBlend = 0, volume = 1, m_fStandardVolume = 1;
    std::vector<Ref<AudioObject>> m_AudioActiveObjectList; // oldest first
    std::deque<Ref<AudioObject>> m_AudioDeactiveObjectList;
    std::set<std::string> m_AudioFilter; // files started in this frame
};

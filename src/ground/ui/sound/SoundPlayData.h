#pragma once
#include "engine/SceneObject.h"
#include "ground/data/tables/sound/SoundData.h"

/// How long a loaded clip is kept. Global: until the player returns to the title; Map: until they leave the map; the
/// next three: until it stops; UI: while it is one of the last twelve.
enum class E_AUDIO_CLIP_GROUP : int { Global = 0, Map = 1, Stop = 2, Bgm_Map = 3, Bgm_Special = 4, UI = 5 };

/// A request to play a file, which the manager passes to the loader and then to an AudioObject. Times are in seconds.
struct SoundPlayData {
    SoundPlayData() = default;
    SoundPlayData(const SoundData& row, E_AUDIO_GROUP_TYPE eAudioGroup, E_AUDIO_CHANNEL_TYPE eAudioChannel,
                  E_AUDIO_CLIP_GROUP eAudioClipGroup, Ref<SceneObject> trPlace, bool bLocalLoad, std::string strKey,
                  float fVolume);
    void NameFields(Fields& f);

    std::string m_strSoundFileName, m_strKey;
    Ref<SceneObject> m_trPlace; // null: the sound's channel
    E_AUDIO_GROUP_TYPE m_eAudioGroup{};
    E_AUDIO_CHANNEL_TYPE m_eAudioChannel{};
    E_AUDIO_CLIP_GROUP m_eAudioClipGroup{};
    bool m_bLocalLoad = false; // from the app's "Sound/" folder instead of the bundles
    E_LOOP_TYPE m_eLoopType{};
    float m_fFadeInTime = 0, m_fFadeOutTime = 0, m_fDelay = 0, m_fVolume = 1;

    bool m_bLoop() const { return m_eLoopType == E_LOOP_TYPE::Loop; }
    bool m_bUseFadeIn() const { return m_fFadeInTime > 0.0001f; }
    bool m_bUseFadeOut() const { return m_fFadeOutTime > 0.0001f; }
    std::string m_strFinalKey() const { return FinalKey(m_trPlace, m_strKey); }
    static std::string FinalKey(const Ref<SceneObject>& place, const std::string& key);
};

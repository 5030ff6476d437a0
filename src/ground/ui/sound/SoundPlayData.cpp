#include "ground/ui/sound/SoundPlayData.h"

#include "engine/Fields.h"

SoundPlayData::SoundPlayData(const SoundData& row, E_AUDIO_GROUP_TYPE eAudioGroup, E_AUDIO_CHANNEL_TYPE eAudioChannel,
                             E_AUDIO_CLIP_GROUP eAudioClipGroup, Ref<SceneObject> trPlace, bool bLocalLoad,
                             std::string strKey, float fVolume)
    : m_strSoundFileName(row.m_strFileName), m_strKey(std::move(strKey)), m_trPlace(trPlace),
      m_eAudioGroup(eAudioGroup), m_eAudioChannel(eAudioChannel), m_eAudioClipGroup(eAudioClipGroup),
      m_bLocalLoad(bLocalLoad), m_eLoopType(row.m_eLoopType()), m_fFadeInTime(row.m_fFadeInTime),
      m_fFadeOutTime(row.m_fFadeOutTime), m_fDelay(row.m_fDelay), m_fVolume(row.m_fVolume * fVolume) {}

void SoundPlayData::NameFields(Fields& f) {
    f("file", m_strSoundFileName);
    f("key", m_strKey);
    f("group", m_eAudioGroup);
    f("channel", m_eAudioChannel);
    f("local", m_bLocalLoad);
    f("loop", m_eLoopType);
    f("fadeIn", m_fFadeInTime);
    f("fadeOut", m_fFadeOutTime);
    f("delay", m_fDelay);
    f("volume", m_fVolume);
}

std::string SoundPlayData::FinalKey(const Ref<SceneObject>& place, const std::string& key) {
    // Without ":", place 1 with "23" would equal place 12 with "3".
    return std::to_string(place.InstanceId()) + ":" + key;
}

#pragma once
#include "ground/data/db/Record.h"

enum class E_AUDIO_GROUP_TYPE : int {
    UI = 0, UI_Base = 1, UI_CV = 2, InGame_BGM = 3, InGame_Player = 4, InGame_PlayerMulti = 5, InGame_Monster = 6,
    InGame_Pet = 7, InGame = 8, Max = 9,
};
enum class E_AUDIO_CHANNEL_TYPE : int {
    BGM_Map = 0, SE = 1, UISE = 2, CV_3D = 3, CV_2D = 4, BGM_SPECIAL = 5, CV_SCENARIO = 6,
};
enum class E_LOOP_TYPE : int { PlayOnce = 0, PlayN = 1, Loop = 2 };

/// A sound file and how to play it. Times are in seconds.
struct SoundData {
    SoundData() = default;
    /// Creates a sound that isn't in the table. With groupId -1, its own id is used as the group.
    SoundData(int id, std::string fileName, E_AUDIO_GROUP_TYPE groupType, E_AUDIO_CHANNEL_TYPE channelType, bool loop,
              float fadeInTime, float fadeOutTime, float delay, float volume, int groupId, int groupIndex, float time,
              bool isLocal)
        : m_nId(id), m_strFileName(std::move(fileName)), m_nGroupType(static_cast<int>(groupType)),
          m_nChannelType(static_cast<int>(channelType)), m_bLoopType(loop), m_fFadeInTime(fadeInTime),
          m_fFadeOutTime(fadeOutTime), m_fDelay(delay), m_fVolume(volume), m_nGroupId(groupId == -1 ? id : groupId),
          m_nGroupIndex(groupIndex), m_fTime(time), isLocal(isLocal) {}

    int m_nId;
    std::string m_strFileName;
    int m_nGroupType, m_nChannelType;
    bool m_bLoopType;
    float m_fFadeInTime, m_fFadeOutTime, m_fDelay, m_fVolume;
    int m_nGroupId, m_nGroupIndex;
    float m_fTime;
    ALL_COLUMNS(m_nId, m_strFileName, m_nGroupType, m_nChannelType, m_bLoopType, m_fFadeInTime, m_fFadeOutTime,
                m_fDelay, m_fVolume, m_nGroupId, m_nGroupIndex, m_fTime)
    bool isLocal = false; // comes with the app, not in a bundle

    E_AUDIO_GROUP_TYPE m_eGroupType() const { return E_AUDIO_GROUP_TYPE{m_nGroupType}; }
    E_AUDIO_CHANNEL_TYPE m_eChannelType() const { return E_AUDIO_CHANNEL_TYPE{m_nChannelType}; }
    E_LOOP_TYPE m_eLoopType() const { return m_bLoopType ? E_LOOP_TYPE::Loop : E_LOOP_TYPE::PlayOnce; }
};

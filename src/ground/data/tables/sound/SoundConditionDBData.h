#pragma once
#include "ground/data/db/Record.h"

enum class E_GROUP_PLAY_TYPE : int { SELECT = 0, RANDOM = 1, ALL = 2 };

/// A row of "SoundConditionData": the group of sounds for a condition, and which of them are played.
struct SoundConditionDBData {
    int m_nSoundCondition, m_nGroupId, m_nGroupPlayType, m_nIndex;
    int m_nDataGroupId, m_nDataGroupIndex; // combines several conditions; 0: none
    ALL_COLUMNS(m_nSoundCondition, m_nGroupId, m_nGroupPlayType, m_nIndex, m_nDataGroupId, m_nDataGroupIndex)
};

#pragma once
#include "ground/core/util/CustomDictionary.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/tables/sound/SoundConditionDBData.h"
#include "ground/data/tables/sound/SoundData.h"

/// The sounds for a condition: one of them is played, or all.
struct SoundDataGroup {
    CustomDictionary<int, const SoundData*> m_SoundDataList; // by group index; positions are in table order
    int m_nGroupId = 0;

    void AddSoundData(const SoundData* data) {
        if (!m_SoundDataList.ContainsKey(data->m_nGroupIndex)) m_SoundDataList.Add(data->m_nGroupIndex, data);
        m_nGroupId = data->m_nGroupId;
    }
};

/// A sound condition and its group of sounds.
struct SoundConditionData {
    E_SOUND_PLAY_CONDITION m_eSoundCondition;
    const SoundDataGroup* m_SoundGroupData; // null if the group has no sounds
    int m_nSoundGroupId;
    E_GROUP_PLAY_TYPE m_eGroupPlayType;
    int m_nGroupPlayIndex; // position of the sound that SELECT plays
    int m_nDataGroupId, m_nDataGroupIndex;
};

/// Several conditions, of which a feature chooses one by a calculated index, for example the voice for each step of an
/// attack.
struct SoundConditionDataGroup {
    CustomDictionary<int, const SoundConditionData*> m_SoundConditoinDataList;
    int m_nGroupId = 0;

    void AddSoundConditionData(const SoundConditionData* data) {
        if (!GetSoundConditionData(data->m_nDataGroupIndex))
            m_SoundConditoinDataList.Add(data->m_nDataGroupIndex, data);
        m_nGroupId = data->m_nDataGroupId;
    }
    const SoundConditionData* GetSoundConditionData(int nIndex) const {
        return m_SoundConditoinDataList.ContainsKey(nIndex) ? m_SoundConditoinDataList[nIndex] : nullptr;
    }
};

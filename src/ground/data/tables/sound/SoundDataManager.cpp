#include "ground/data/tables/sound/SoundDataManager.h"

#include "ground/core/Debugs.h"

TABLE_MANAGER(SoundDataManager);

namespace {

constexpr std::pair<const char*, E_SOUND_PLAY_CONDITION> localSounds[] = {
    {"[SYSTEM]_BUTTON_CLICK", E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL1},
    {"[SYSTEM]_BUTTON_MOUSEON", E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2},
    {"[SYSTEM]_CLOSE_WINDOW", E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_BACK},
};

template <class T>
const T* Find(const std::unordered_map<int, T>& map, int id) {
    const auto found = map.find(id);
    return found != map.end() ? &found->second : nullptr;
}

} // namespace

void SoundDataManager::OnWake() {
    int id = 0;
    for (const auto& [file, condition] : localSounds) {
        const int group = static_cast<int>(condition);
        soundRows.emplace_back(id++, file, E_AUDIO_GROUP_TYPE::UI, E_AUDIO_CHANNEL_TYPE::UISE, false, 0.f, 0.f, 0.f,
                               1.f, group, 0, 0.f, true);
        conditionRows.push_back({group, group, static_cast<int>(E_GROUP_PLAY_TYPE::SELECT), 0, 0, 0});
    }
    GroupRows();
}

void SoundDataManager::ReadData(OrvaneDB& db) {
    const auto sounds = db.ClientDB()->ReadSQLData<SoundData>();
    const auto conditions = db.ClientDB()->ReadSQLData<SoundConditionDBData>("SoundConditionData");
    soundRows.insert(soundRows.end(), sounds.begin(), sounds.end());
    conditionRows.insert(conditionRows.end(), conditions.begin(), conditions.end());
    GroupRows();
}

void SoundDataManager::GroupRows() {
    Grouping& made = groupings.emplace_front();
    for (const SoundData& sound : soundRows) made.m_SoundDataGroupDic[sound.m_nGroupId].AddSoundData(&sound);
    for (const SoundConditionDBData& row : conditionRows) {
        made.conditions.push_back({E_SOUND_PLAY_CONDITION{row.m_nSoundCondition},
                                   Find(made.m_SoundDataGroupDic, row.m_nGroupId), row.m_nGroupId,
                                   E_GROUP_PLAY_TYPE{row.m_nGroupPlayType}, row.m_nIndex, row.m_nDataGroupId,
                                   row.m_nDataGroupIndex});
        const SoundConditionData* condition = &made.conditions.back();
        made.m_SoundConditionDataDic.emplace(row.m_nSoundCondition, condition);
        if (row.m_nDataGroupId != 0)
            made.m_SoundConditionDataGroupDic[row.m_nDataGroupId].AddSoundConditionData(condition);
    }
    current = &made;
}

const SoundConditionData* SoundDataManager::GetSoundDataByCondition(E_SOUND_PLAY_CONDITION eCondition) const {
    return FindOrLog(static_cast<int>(eCondition), "");
}

const SoundConditionData* SoundDataManager::GetSoundDataByCondition(int nConditionId) const {
    return FindOrLog(nConditionId, ".");
}

const SoundConditionData* SoundDataManager::FindOrLog(int nConditionId, std::string_view endOfLine) const {
    if (nConditionId == 0) return nullptr;
    return GetSoundDataByCondition(nConditionId, [&] {
        if (g_bPrintLog)
            Debugs::LogError("Cannot find sound condition data. ", E_SOUND_PLAY_CONDITION{nConditionId}, endOfLine);
    });
}

const SoundConditionData* SoundDataManager::GetSoundDataByCondition(int nConditionId,
                                                                    const std::function<void()>& onError) const {
    if (const auto* found = Find(current.load()->m_SoundConditionDataDic, nConditionId)) return *found;
    if (onError) onError();
    return nullptr;
}

const SoundDataGroup* SoundDataManager::GetSoundDataGroup(int nGroupId) const {
    return Find(current.load()->m_SoundDataGroupDic, nGroupId);
}

const SoundConditionDataGroup* SoundDataManager::GetSoundConditionDataGroup(int nGroupId) const {
    return Find(current.load()->m_SoundConditionDataGroupDic, nGroupId);
}

bool SoundDataManager::IsLocalSound(E_SOUND_PLAY_CONDITION eCondition) {
    return static_cast<int>(eCondition) >= 100001 && static_cast<int>(eCondition) <= 100004;
}

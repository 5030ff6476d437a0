#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/sound/SoundConditionData.h"

#include <deque>

/// The sounds for each condition. Three button sounds are available before any table is read. If an id was read several
/// times, the first row is used. Look-ups return null for unknown ids, and also work while the tables are being read.
class SoundDataManager : public OrvaneDataMono<SoundDataManager, eDataManagerType::SoundDataManager> {
public:
    /// Whether the sound for this condition comes with the app instead of a bundle.
    static bool IsLocalSound(E_SOUND_PLAY_CONDITION eCondition);

    /// Returns null for 0 without logging.
    const SoundConditionData* GetSoundDataByCondition(E_SOUND_PLAY_CONDITION eCondition) const;
    const SoundConditionData* GetSoundDataByCondition(int nConditionId) const;
    /// Calls `onError` instead of logging, also for 0.
    const SoundConditionData* GetSoundDataByCondition(int nConditionId, const std::function<void()>& onError) const;
    const SoundDataGroup* GetSoundDataGroup(int nGroupId) const;
    const SoundConditionDataGroup* GetSoundConditionDataGroup(int nGroupId) const;
    bool g_bPrintLog = false; // whether to log sound conditions that can't be found

    void ReadData(OrvaneDB& db) override;
    void OnWake() override;

private:
    struct Grouping {
        std::deque<SoundConditionData> conditions;
        std::unordered_map<int, SoundDataGroup> m_SoundDataGroupDic;
        std::unordered_map<int, const SoundConditionData*> m_SoundConditionDataDic;
        std::unordered_map<int, SoundConditionDataGroup> m_SoundConditionDataGroupDic;
    };
    void GroupRows();
    const SoundConditionData* FindOrLog(int nConditionId, std::string_view endOfLine) const;

    std::deque<SoundData> soundRows;
    std::vector<SoundConditionDBData> conditionRows;
    std::forward_list<Grouping> groupings;  // old groupings are kept, as callers may still point to them
    std::atomic<const Grouping*> current{}; // replaced as a whole: buttons play sounds while a worker reads
};

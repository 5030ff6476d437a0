#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/sound/SoundConditionData.h"

#include <deque>

/// Which sounds a condition plays. Three button sounds are there before any table is read. Of all rows ever read, the
/// first with an id wins. The look-ups give null for what is unknown, and work while the tables are being read.
class SoundDataManager : public OrvaneDataMono<SoundDataManager, eDataManagerType::SoundDataManager> {
public:
    /// Whether its sound comes with the app and not with the bundles.
    static bool IsLocalSound(E_SOUND_PLAY_CONDITION eCondition);

    /// Nothing for 0.
    const SoundConditionData* GetSoundDataByCondition(E_SOUND_PLAY_CONDITION eCondition) const;
    const SoundConditionData* GetSoundDataByCondition(int nConditionId) const;
    /// Looks 0 up like any id, and calls `onError` in place of logging.
    const SoundConditionData* GetSoundDataByCondition(int nConditionId, const std::function<void()>& onError) const;
    const SoundDataGroup* GetSoundDataGroup(int nGroupId) const;
    const SoundConditionDataGroup* GetSoundConditionDataGroup(int nGroupId) const;
    bool g_bPrintLog = false; // a sound condition that can't be found is logged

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
    std::forward_list<Grouping> groupings;  // the old ones stay for those who point into them
    std::atomic<const Grouping*> current{}; // replaced whole: buttons click while a worker reads
};

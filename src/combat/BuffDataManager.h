#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/skills/BuffGameData.h"

#include <map>

/// Buffs, and the tables that hand out options: sets, random options and health. It reads beside OptionDataManager, so
/// its ReadData must not look options up.
class BuffDataManager : public OrvaneDataMono<BuffDataManager, eDataManagerType::BuffDataManager> {
public:
    /// Never null: an unknown id gives a placeholder with `isError`, the same one each time. Safe on any thread.
    const BuffGameData* GetBuffDatas(int id) const;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&BuffGameData::id> buffDatasDic;
    mutable std::map<int, BuffGameData> placeholders;
    mutable std::mutex placeholdersLock; // the managers of later steps ask at the same time
};

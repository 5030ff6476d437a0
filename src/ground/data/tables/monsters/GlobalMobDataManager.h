#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/monsters/GlobalMobData.h"

/// Models, icons and dyes by number.
class GlobalMobDataManager : public OrvaneDataMono<GlobalMobDataManager, eDataManagerType::GlobalMobDataManager> {
public:
    /// Null for an unknown number. That is logged if the table has been read.
    const GlobalMobData* GetMobDataByNo(int no) const;
    /// Calls `onError`, if set, instead of logging.
    const GlobalMobData* GetMobDataByNo(int no, const std::function<void()>& onError) const;
    void ReadData(OrvaneDB& db) override;

    Table<&GlobalMobData::No> globalMobDic;
};

namespace CommonUtil {
/// The bundle with a monster's template: " 7" gives "Public/MONSTER/007". If `sequence` isn't a number, it
/// counts as 0.
std::string ConvertSquenceToMonsterSubPath(std::string_view sequence);
} // namespace CommonUtil

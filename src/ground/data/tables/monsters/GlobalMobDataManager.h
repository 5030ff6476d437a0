#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/monsters/GlobalMobData.h"

/// The models, icons and dyes by their numbers.
class GlobalMobDataManager : public OrvaneDataMono<GlobalMobDataManager, eDataManagerType::GlobalMobDataManager> {
public:
    /// Null for an unknown number, with an error in the log once the table is read.
    const GlobalMobData* GetMobDataByNo(int no) const;
    /// The same, but runs `onError`, if there is one, and logs nothing.
    const GlobalMobData* GetMobDataByNo(int no, const std::function<void()>& onError) const;
    void ReadData(OrvaneDB& db) override;

    Table<&GlobalMobData::No> globalMobDic;
};

namespace CommonUtil {
/// The bundle group of a monster's templates: " 7" gives "Public/MONSTER/007"; what is no number counts as 0.
std::string ConvertSquenceToMonsterSubPath(std::string_view sequence);
} // namespace CommonUtil

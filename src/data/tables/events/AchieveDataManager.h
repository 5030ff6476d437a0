#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/events/AchieveDatas.h"

class AchieveDataManager : public OrvaneDataMono<AchieveDataManager, eDataManagerType::AchieveDataManager> {
public:
    auto GetAchieveDatasList(eAchieveCategoryType categoryType, int groupID) const {
        return achieveDatasDic.All(PairKey(static_cast<int>(categoryType), groupID));
    }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&AchieveDatas::CategoryAndGroup, Duplicates::FirstWins> achieveDatasDic;
};

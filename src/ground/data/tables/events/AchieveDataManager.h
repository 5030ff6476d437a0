/*
 * Holds the achievements in their converted form, AchieveDatas, grouped by category and group
 * number so that one lookup gives a whole group.
 */
#pragma once
#include "engine/Pending.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/AchieveDatas.h"

class GSObject;

class AchieveDataManager : public OrvaneDataMono<AchieveDataManager, eDataManagerType::AchieveDataManager> {
public:
    void EllyGetCheck(int gained) { PENDING("achievements"); }
    void SetUserAchieveData(const std::shared_ptr<class ByteArray>& data) { PENDING("achievements"); }
    void NameChangeCheck(int total) { PENDING("achievements"); }
    void UseHPPotionCheck() { PENDING("achievements"); }
    void ItemGetCheck(int id) { PENDING("achievements"); }

    /* The key must be built exactly as in AchieveDatas::CategoryAndGroup, which files the rows:
       category first, then group. Swapping the two in one place would make lookups miss. */
    auto GetAchieveDatasList(eAchieveCategoryType categoryType, int groupID) const {
        return achieveDatasDic.All(PairKey(static_cast<int>(categoryType), groupID));
    }
    void PetGetCheck() { PENDING("achievements"); }
    void ReadData(OrvaneDB& db) override;
    void ResultUserDailyCalc(const GSObject& push) { PENDING("achievements"); }

private:
    Table<&AchieveDatas::CategoryAndGroup, Duplicates::FirstWins> achieveDatasDic;
};

/*
 * Keeps the attendance rewards in one table, with a second index that groups them by board.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/LoginBonusData.h"

/// The attendance rewards.
class ETCDataManager : public OrvaneDataMono<ETCDataManager, eDataManagerType::ETCDataManager> {
public:
    const LoginBonusData* GetLoginBonusDataByID(int id) const { return loginBonusList.Find(id); }
    auto GetLoginBonusList(int groupNum) const { return byGroup.All(groupNum); } // by id
    // Counts down through the board's rows, so it goes by position and not by `day`. A count of 3
    // gives the third row; 0 or a count beyond the last row gives null.
    const LoginBonusData* GetLoginBonusData(int count, int groupNum) const {     // `count` starts at 1
        for (const LoginBonusData& row : GetLoginBonusList(groupNum))
            if (--count == 0) return &row;
        return nullptr;
    }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&LoginBonusData::id, Duplicates::FirstWins> loginBonusList;
    Index<&LoginBonusData::group_id> byGroup;
};

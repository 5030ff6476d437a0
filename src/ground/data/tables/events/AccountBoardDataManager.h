/*
 * Keeps the circles of the account board in memory. ReadData fills the table, and callers then go
 * through all its rows by reference, without a copy.
 */
#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/AccountBoradData.h"

class AccountBoardDataManager
    : public OrvaneDataMono<AccountBoardDataManager, eDataManagerType::AccountBoardDataManager> {
public:
    const Records<AccountBoradData>& AccountBoardDataList() const { return accountBoardDataList.Rows(); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&AccountBoradData::id, Duplicates::FirstWins> accountBoardDataList;
};

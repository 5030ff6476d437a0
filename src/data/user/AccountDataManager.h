#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/events/CostumeBookRewardData.h"
#include "data/user/AccountNightmareInfo.h"

/// The signed-in account, and the table of the costume book's rewards.
class AccountDataManager : public OrvaneDataMono<AccountDataManager, eDataManagerType::AccountDataManager> {
public:
    bool isRequesting = false; // a change of the account is under way
    AccountNightmareInfo NightmareInfo;
    int FieldBossKillCount = 0, TotalNameChangeCount = 0;

    // The account's currencies.

    int Dia() const { return freeDia + paidDia; }
    int FreeDia() const { return freeDia; }
    int PaidDia() const { return paidDia; }
    int64_t BlueDia() const { return blueDia; }
    int Mileage() const { return mileage; }
    void SetFreeDia(int count);
    void SetPaidDia(int count);
    void SetBlueDia(int64_t count);
    void SetMileage(int count);
    /// The free ones first. More than there are is logged, and leaves the paid ones below 0.
    void UseDia(int useCount);
    Signal<> OnChangeGoods; // one of them was set

    using CostumeBookRewards = Table<&CostumeBookRewardData::Level>;
    const CostumeBookRewards& GetCostumeBookRewardDB() const { return CostumeBookRewardTable; } // by rising level

    void ReadData(OrvaneDB& db) override;

private:
    int freeDia = 0, paidDia = 0, mileage = 0;
    int64_t blueDia = 0;
    CostumeBookRewards CostumeBookRewardTable;
};

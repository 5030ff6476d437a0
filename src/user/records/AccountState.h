#pragma once
#include "engine/DateTime.h"
#include "user/records/AccountServices.h"

#include <array>
#include <set>

class AccountHouseInfo;
class AccountLimitInfo;
class AccountPetInfo;
class DailyTradeInfo;
class GroupPurcaseInfo;

/// What the server has told of the signed-in account, and the replies of the features keep up. The AccountDataManager
/// is one, and forgets all of it at the title; who stands below it asks OwnAccount().
class AccountState {
public:
    // Who it is.

    int UserID = 0;
    uint8_t SlotCount = 0;
    int16_t StorageCount = 0;
    int FieldBossKillCount = 0, TotalNameChangeCount = 0;
    int MainCharCID = 0;
    std::map<int, int16_t> characterLevelInfo;
    IAccountService::Characters ownCharterList; // in the server's order
    std::shared_ptr<DCharSimpleInfo> FindCharacter(int cid) const;
    std::string UserPrefsID() const; // "server:user", for the keys of saved settings

    // What it owns.

    std::shared_ptr<AccountHouseInfo> AccountHouse;     // none before the user's data has come
    std::shared_ptr<GroupPurcaseInfo> groupPurcaseInfo; // the same
    std::shared_ptr<AccountPetInfo> accountPet;         // made on first use, by OwnPets()
    int HonorPoint = 0;

    int16_t pet_inven_count = 0;
    int64_t pet_inven_remain_milli = 0;         // until the next slot opens ...
    double pet_inven_remain_milli_rcv_time = 0; // ... from this real time

    // Progress and the day's counters.

    int free_left_time = 0; // seconds until the server's day ends, when the account's data came
    int firstVisitMapBitFlag = 0;
    std::array<int, 4> accountBoardDataArr{};
    int questRwdPackPurchaseCnt = 0, levelRwdPackPurchaseCnt = 0;

    int multiDungeonInitCount = 0, eventMultiDungeonInitCount = 0;
    bool useBonus = false; // the count of bonuses has fallen
    void SetBonusCount(int count);

    bool canRecieveDailyGoods = false;
    uint8_t dailyGoodsCount = 0;

    int AttendanceRewardID = 0;
    bool isCheckAttendanceReward = false;

    int portalQuestStep = 0;
    uint8_t portalQuestState = 0, hiddenPortalQuestPos = 0, hiddenPortalQuestState = 0;
    int hiddenPortalQuestInfo = 0;

    uint8_t freeHotTime = 0, hot_pay_cnt = 0;
    int hot_left_time = 0;     // the seconds of the last start
    double hotTimeEndTime = 0; // real time

    bool IsCachedCostumeBook = false;

protected:
    std::string mainCharName = "정해지지않음";
    int freeDia = 0, paidDia = 0, mileage = 0;
    int64_t blueDia = 0;
    int bonusCount = 0;
    std::array<int8_t, 4> missionCounts{};
    int8_t isGetAllClearReward = 0;
    DateTime nextChangeChannelTime, nextMegaphoneTime, nextLuxuryMegaphoneTime;

    std::shared_ptr<::AccountLimitInfo> accountLimitInfo; // this and the next are made on first use
    std::shared_ptr<DailyTradeInfo> dailyTradeCount;
    std::set<DateTime> _limitPackageTimes;

    ICostumeBookRepository::Costumes _registeredCostumeTable;
    int lastRewardedLevel = 0;
};

AccountState& OwnAccount();

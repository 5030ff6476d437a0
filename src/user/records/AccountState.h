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

/// Everything the server has told us about the signed-in account, updated by the replies to the features' requests.
/// AccountDataManager derives from this and resets it on the title screen. Code in lower folders uses OwnAccount().
class AccountState {
public:
    // Identity.

    int UserID = 0;
    uint8_t SlotCount = 0;
    int16_t StorageCount = 0;
    int FieldBossKillCount = 0, TotalNameChangeCount = 0;
    int MainCharCID = 0;
    std::map<int, int16_t> characterLevelInfo;
    IAccountService::Characters ownCharterList; // in the server's order
    std::shared_ptr<DCharSimpleInfo> FindCharacter(int cid) const;
    std::string UserPrefsID() const; // "server:user", for keys of saved settings

    // Possessions.

    std::shared_ptr<AccountHouseInfo> AccountHouse;     // null until the user's data has been received
    std::shared_ptr<GroupPurcaseInfo> groupPurcaseInfo; // null until the user's data has been received
    std::shared_ptr<AccountPetInfo> accountPet;         // created by the first call of OwnPets()
    int HonorPoint = 0;

    int16_t pet_inven_count = 0;
    // how long after `pet_inven_remain_milli_rcv_time` the next slot is free of charge
    int64_t pet_inven_remain_milli = 0;
    double pet_inven_remain_milli_rcv_time = 0; // real time at which `pet_inven_remain_milli` was received

    // Progress and the day's counters.

    int free_left_time = 0; // seconds that were left of the server's day when the data was received
    int firstVisitMapBitFlag = 0;
    std::array<int, 4> accountBoardDataArr{};
    int questRwdPackPurchaseCnt = 0, levelRwdPackPurchaseCnt = 0;

    int multiDungeonInitCount = 0, eventMultiDungeonInitCount = 0;
    bool useBonus = false; // one of the day's bonuses for party dungeons has been used
    void SetBonusCount(int count);

    bool canRecieveDailyGoods = false;
    uint8_t dailyGoodsCount = 0;

    int AttendanceRewardID = 0;
    bool isCheckAttendanceReward = false;

    int portalQuestStep = 0;
    uint8_t portalQuestState = 0, hiddenPortalQuestPos = 0, hiddenPortalQuestState = 0;
    int hiddenPortalQuestInfo = 0;

    uint8_t freeHotTime = 0, hot_pay_cnt = 0;
    int hot_left_time = 0;     // seconds that were left when the data was received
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

    std::shared_ptr<::AccountLimitInfo> accountLimitInfo; // this and the next are created on first use
    std::shared_ptr<DailyTradeInfo> dailyTradeCount;
    std::set<DateTime> _limitPackageTimes;

    ICostumeBookRepository::Costumes _registeredCostumeTable;
    int lastRewardedLevel = 0;
};

AccountState& OwnAccount();

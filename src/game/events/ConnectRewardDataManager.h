#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/ConnectRewardData.h"
#include "ground/net/RequestGuard.h"

class GSObject;

/// The dice board. Players earn free throws by staying connected. The server rolls the dice; this class stores the
/// board's state, and counts today's connection time between replies. The windows are in features/events/dice.
class ConnectRewardDataManager
    : public OrvaneDataMono<ConnectRewardDataManager, eDataManagerType::ConnectRewardDataManager> {
public:
    /// The board's cells, and the rewards for laps, both sorted by `pos`.
    auto GetConnectRewardList_ByBoardCell() const { return rewards.All(1); }
    auto GetConnectRewardList_ByFinishReward() const { return rewards.All(2); }
    void ReadData(OrvaneDB& db) override;

    // The account's data (ConnectBoard.cpp). Dice counts are today's used throws.

    PerAccount<int> Connect_Time = 0;
    PerAccount<int> Connect_Pos = 0, Connect_Cycle_Cnt = 0; // current cell, from 0, and number of laps
    PerAccount<int> Dia_Dice_Cnt = 0;
    int Free_Dice_Cnt() const { return freeDiceCnt; }
    void SetFree_Dice_Cnt(int used);
    int Day_Connect_Time() const; // seconds connected today, since the last free throw
    void SetDay_Connect_Time(int seconds);

    int Connect_Left_Time() const; // minutes until the next free throw, always rounded up: exactly 2 minutes give 3
    bool isFreeDice() const;       // whether a free throw is available
    Signal<> OnFreeDice;           // raised when a free throw becomes available, also by signing in
    int GetPrice() const;          // price of the next paid throw in diamonds; 0 if none are left today

    void RequestGetConnectInfo(std::function<void()> afterWork);
    /// Throws the dice, for free or for diamonds. `afterWork` receives the number, and whether it completed a lap.
    void ResultGetConnectReward(int dia, std::function<void(int number, bool isLap)> afterWork);
    void ResetConnectRewardData(); // call on a new day

    void OnFrame() override;

private:
    void TakeCounts(const GSObject& reply);
    Table<&ConnectRewardData::connect_type, Duplicates::FirstWins> rewards;
    PerAccount<int> freeDiceCnt = 0, dayConnectTime = 0;
    PerAccount<double> syncedAt = -1; // real time of the last reply; negative before the first
    PerAccount<bool> wasFree = false;
    float timer = 1;
    RequestGuard synchronising, throwing;
};

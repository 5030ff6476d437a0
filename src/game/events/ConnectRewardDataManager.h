#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/ConnectRewardData.h"
#include "ground/net/RequestGuard.h"

class GSObject;

/// The dice board, whose free throws staying connected pays for. The server throws; this mirrors the board, and counts
/// the day's connection on between its answers. The player's side is in features/events/dice.
class ConnectRewardDataManager
    : public OrvaneDataMono<ConnectRewardDataManager, eDataManagerType::ConnectRewardDataManager> {
public:
    /// The board's cells and the rewards for its laps, each by `pos`.
    auto GetConnectRewardList_ByBoardCell() const { return rewards.All(1); }
    auto GetConnectRewardList_ByFinishReward() const { return rewards.All(2); }
    void ReadData(OrvaneDB& db) override;

    // The account's (ConnectBoard.cpp). Counts are of what was used today.

    PerAccount<int> Connect_Time = 0;
    PerAccount<int> Connect_Pos = 0, Connect_Cycle_Cnt = 0; // the cell, from 0, and the laps
    PerAccount<int> Dia_Dice_Cnt = 0;
    int Free_Dice_Cnt() const { return freeDiceCnt; }
    void SetFree_Dice_Cnt(int used);
    int Day_Connect_Time() const; // in seconds
    void SetDay_Connect_Time(int seconds);

    int Connect_Left_Time() const; // minutes until the next free throw; a whole one counts as two
    bool isFreeDice() const;       // a free throw is waiting
    Signal<> OnFreeDice;           // it came while the player was waiting
    int GetPrice() const;          // of the next paid throw, in diamonds; 0 if there is none today

    void RequestGetConnectInfo(std::function<void()> afterWork);
    /// Throws, for nothing or for diamonds. `afterWork` is told the number, and whether it ended a lap.
    void ResultGetConnectReward(int dia, std::function<void(int number, bool isLap)> afterWork);
    void ResetConnectRewardData(); // a new day

    void OnFrame() override;

private:
    void TakeCounts(const GSObject& reply);
    Table<&ConnectRewardData::connect_type, Duplicates::FirstWins> rewards;
    PerAccount<int> freeDiceCnt = 0, dayConnectTime = 0;
    PerAccount<double> syncedAt = -1; // real time of the last answer; below 0 before the first
    PerAccount<bool> wasFree = false;
    float timer = 1;
    RequestGuard synchronising, throwing;
};

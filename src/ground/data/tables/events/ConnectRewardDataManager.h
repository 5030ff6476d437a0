#pragma once
#include "engine/Pending.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/ConnectRewardData.h"

/// The dice board that staying connected pays for.
class ConnectRewardDataManager
    : public OrvaneDataMono<ConnectRewardDataManager, eDataManagerType::ConnectRewardDataManager> {
public:
    /// The board's cells and the rewards for its laps, each by `pos`.
    auto GetConnectRewardList_ByBoardCell() const { return rewards.All(1); }
    auto GetConnectRewardList_ByFinishReward() const { return rewards.All(2); }

    int Connect_Time = 0, Day_Connect_Time = 0;
    uint8_t Free_Dice_Cnt = 0;
    bool isFreeDice() const { return Free_Dice_Cnt > 0; }
    Signal<> OnFreeDice;
    void ResetConnectRewardData() { PENDING("the dice board"); }

    void ReadData(OrvaneDB& db) override;

private:
    Table<&ConnectRewardData::connect_type, Duplicates::FirstWins> rewards;
};

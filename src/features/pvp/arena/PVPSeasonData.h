#pragma once
#include "engine/DateTime.h"

#include <string>

class GSObject;

enum class BrawlType : int { MeleePVP = 1, TeamBrawl = 2, TeamPVE = 3 };

/// The arena's current season, as of the server's last reply.
struct PVPSeasonData {
    int seasonID = 0;
    std::string pvpName, pvpDesc;
    DateTime startTime, endTime, rewardStartTime, rewardEndTime; // in ServerTime()
    int preseasonID = 0, potionLimit = 5;
    BrawlType pvpType = BrawlType::MeleePVP;
    uint8_t rankType = 0;
    int mapIndex = 0;
    int64_t revivalTime = 0; // milliseconds until a free revival
    int teamKillPoint = 0;
    bool hasReward = false;
    uint8_t nextSchedule = 0;
    int hpRate = 1000; // in thousandths
    int dailyHonorLimit = 0;

    void TakeOpenInfo(const GSObject& reply);  // from REQUEST_OPEN_INFO_PVP
    void TakeTotalInfo(const GSObject& reply); // from REQUEST_FREE_PVP_TOTAL_INFO

    bool IsMelee() const { return pvpType == BrawlType::MeleePVP; }
    float HPMultiplier() const { return static_cast<float>(hpRate) * 0.001f; }
    bool IsValidSeason() const { return IsBetween(startTime, endTime); }
    bool IsValidReward() const { return IsBetween(rewardStartTime, rewardEndTime); }
    bool IsGetReward() const { return IsBetween(startTime, rewardEndTime); }
    bool HasEnded() const;

private:
    static bool IsBetween(DateTime start, DateTime end); // excluding both ends
};

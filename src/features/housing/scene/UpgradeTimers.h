#pragma once
#include "engine/Signal.h"

#include <cstdint>
#include <vector>

/// Counts down in fixed steps, and raises an event for each whole second. The house updates its own timers.
class HouseUpgradeTimer {
public:
    explicit HouseUpgradeTimer(float seconds = 0) : remainTime(seconds) {}
    int RemainTime() const { return static_cast<int>(remainTime); } // remaining time in whole seconds
    void Update();
    void Finish() { onTimeChanged.Clear(); }
    Signal<int> onTimeChanged;

protected:
    float remainTime;
};

/// The timer of a piece of furniture; it can be used for several upgrades.
class FurnitureUpgradeTimer : public HouseUpgradeTimer {
public:
    explicit FurnitureUpgradeTimer(int64_t seq) : seq(seq) {}
    int64_t seq;
    bool IsUpgrading = false;
    bool isNoticed = false;          // the player has been told that the upgrade is finished
    std::vector<int64_t> petSeqList; // the pets who work on the upgrade

    void StartUpgrading(float seconds, std::vector<int64_t> pets);
    void StopUpgrading() { IsUpgrading = isNoticed = false; }
};

#pragma once
#include "engine/Signal.h"

#include <cstdint>
#include <vector>

/// Counts down in fixed steps, and tells of each whole second that has gone. The house steps its own.
class HouseUpgradeTimer {
public:
    explicit HouseUpgradeTimer(float seconds = 0) : remainTime(seconds) {}
    int RemainTime() const { return static_cast<int>(remainTime); } // whole seconds
    void Update();
    void Finish() { onTimeChanged.Clear(); }
    Signal<int> onTimeChanged;

protected:
    float remainTime;
};

/// The same for a piece of furniture, from upgrade to upgrade.
class FurnitureUpgradeTimer : public HouseUpgradeTimer {
public:
    explicit FurnitureUpgradeTimer(int64_t seq) : seq(seq) {}
    int64_t seq;
    bool IsUpgrading = false;
    bool isNoticed = false;          // its end has been shown
    std::vector<int64_t> petSeqList; // who work on it

    void StartUpgrading(float seconds, std::vector<int64_t> pets);
    void StopUpgrading() { IsUpgrading = isNoticed = false; }
};

#include "features/housing/scene/UpgradeTimers.h"

#include "engine/Clock.h"

#include <algorithm>

void HouseUpgradeTimer::Update() {
    const int before = RemainTime();
    remainTime = std::max(0.f, remainTime - Clock::FixedStep());
    if (RemainTime() != before) onTimeChanged(RemainTime());
}

void FurnitureUpgradeTimer::StartUpgrading(float seconds, std::vector<int64_t> pets) {
    IsUpgrading = true;
    isNoticed = false;
    remainTime = seconds;
    petSeqList = std::move(pets);
}

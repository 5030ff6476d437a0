#pragma once
#include "ground/data/tables/events/AchieveDatas.h"

/// The progress of an achievement.
class DCharAchieve {
public:
    DCharAchieve(const AchieveDatas* data, int count, bool isRewarded) { Init(data, count, isRewarded); }
    void Init(const AchieveDatas* newData, int count, bool isRewarded) {
        data = newData;
        rewarded = isRewarded;
        receivable = false;
        SetCount(count);
    }

    const AchieveDatas* data = nullptr;

    int count() const { return progress; }
    /// A negative count means that the reward has been claimed; the progress is then shown as complete.
    void SetCount(int count) {
        const bool taken = count < 0 && data;
        progress = taken ? data->count : count;
        SetRewarded(rewarded || taken);
    }
    void AddCount(int count) { SetCount(progress + count); }

    bool isRewarded() const { return rewarded; }
    void SetRewarded(bool isRewarded) {
        rewarded = isRewarded;
        SetRecieve();
    }

    /// Stays true until the reward is claimed, even if the count goes down.
    bool canRecieve() const { return receivable; }
    void SetRecieve() { receivable = !rewarded && (receivable || (data && progress >= data->count)); }

private:
    int progress = 0;
    bool rewarded = false, receivable = false;
};

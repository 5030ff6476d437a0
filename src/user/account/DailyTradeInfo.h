#pragma once
#include "engine/Signal.h"

#include <string>

class TimerJob;

/// How many purchases on the market are left today. It is reset at midnight, server time.
class DailyTradeInfo : public Mortal {
public:
    int MaxTradeCount = 0, Count = 0;
    Signal<int> OnUpdate;

    /// Also removes all listeners.
    void Init(int tradedCount);
    void Reset();
    bool CanBuyProduct() const { return Count > 0; }
    void DecreaseCount();
    std::string GetLeftCountString() const;
    static std::string GetLeftTimeString(); // the time left until midnight
    void DisposeLastTask();

private:
    void SetCount(int count);
    void ResetAtMidnight();
    std::shared_ptr<TimerJob> timedTask;
};

#pragma once
#include "ground/core/Singleton.h"

/// A timer on the game clock, which stops while the game is paused.
struct ATimerItem {
    double endTime = 0;
    std::function<void()> OnEnd;
    bool IsTimeUp() const;
};

/// A timer that also calls OnInterval repeatedly until it ends.
struct ARepeatTimerItem : ATimerItem {
    float repeatInterval = 0;
    double nextInterval = 0;
    std::function<void()> OnInterval;
    bool allowEcho = false; // whether OnInterval is also called if it is due at the end
    /// True once for each interval that has passed. Call it once per step.
    bool IsInterval();
    double NextCallTime() const { return std::min(nextInterval, endTime); }
};

/// Timers on the game clock, checked in each fixed step. Timers that end earlier run first.
///     TimeScheduler::Instance()->EnlistSingleTimer(3, Bound(this, [this] { Respawn(); }));
class TimeScheduler : public SingletonGameObject<TimeScheduler> {
public:
    using Single = std::shared_ptr<ATimerItem>;
    using Repeat = std::shared_ptr<ARepeatTimerItem>;

    Single EnlistSingleTimer(float duration, std::function<void()> OnEnd);
    void EnlistSingleTimer(Single item);
    void DelistSingleTimer(const Single& item);

    /// OnInterval is first called in the next step, or after one interval if preTick is set.
    Repeat EnlistRepeatTimer(float duration, float interval, std::function<void()> OnEnd,
                             std::function<void()> OnInterval, bool allowEcho = false, bool preTick = false);
    void EnlistRepeatTimer(Repeat item);
    void DelistRepeatTimer(const Repeat& item);

    size_t Count() const { return singleTimerList.size() + repeatTimerList.size(); }

    void OnFixedStep() override;

private:
    std::vector<Single> singleTimerList;
    std::vector<Repeat> repeatTimerList, stepping;
};

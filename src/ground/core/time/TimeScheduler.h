#pragma once
#include "ground/core/Singleton.h"

/// Something that ends at a time of the game clock, which stands still while the game is paused.
struct ATimerItem {
    double endTime = 0;
    std::function<void()> OnEnd;
    bool IsTimeUp() const;
};

/// One that also calls OnInterval on its way.
struct ARepeatTimerItem : ATimerItem {
    float repeatInterval = 0;
    double nextInterval = 0;
    std::function<void()> OnInterval;
    bool allowEcho = false; // an interval that falls on the end is called as well
    /// True once for each interval that has passed, at most one a step.
    bool IsInterval();
    double NextCallTime() const { return std::min(nextInterval, endTime); }
};

/// Timers on the game clock, asked each fixed step. Those that end first come first.
///     TimeScheduler::Instance()->EnlistSingleTimer(3, Bound(this, [this] { Respawn(); }));
class TimeScheduler : public SingletonGameObject<TimeScheduler> {
public:
    using Single = std::shared_ptr<ATimerItem>;
    using Repeat = std::shared_ptr<ARepeatTimerItem>;

    Single EnlistSingleTimer(float duration, std::function<void()> OnEnd);
    void EnlistSingleTimer(Single item);
    void DelistSingleTimer(const Single& item);

    /// The first interval call comes in the next step, or after one interval with preTick.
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

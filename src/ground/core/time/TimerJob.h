#pragma once
#include "engine/Ref.h"

#include <functional>
#include <limits>
#include <memory>
#include <vector>

/// Work that GlobalDispatchTimer does at its due time. Due times are real seconds since start-up.
class TimerJob : public std::enable_shared_from_this<TimerJob> {
public:
    TimerJob() = default;
    TimerJob(std::function<void()> action, double executedTicks)
        : action(std::move(action)), executedTicks(executedTicks) {}
    virtual ~TimerJob() = default;

    double ExecutedTicks() const { return executedTicks; } // the due time
    void Dispose() { isDeActivated = true; }               // it does nothing when it comes due
    virtual void Execute();

protected:
    friend class GlobalDispatchTimer;
    bool isDeActivated = false;
    std::function<void()> action;
    double executedTicks = 0;
    Life boundTo;
};

/// Runs again and again until it is disposed or checkCondition, asked after each run, gives false; then endTask runs
/// once, even where what the task was bound to is gone: give a Bound one if it touches that. Push it to start it:
///     auto task = std::make_shared<IntervalTask>(tick, nullptr, Bound(this, [this] { Close(); }), 0, 1, true);
///     GlobalDispatchTimer::Instance()->PushTimerJob(task, this);
class IntervalTask : public TimerJob {
public:
    /// First run after `delay` seconds if startImmediatly, else after `interval`.
    IntervalTask(std::function<void()> task, std::function<bool()> checkCondition, std::function<void()> endTask,
                 float delay, float interval, bool startImmediatly);
    float Interval; // seconds from one run to the next
    void Execute() override;

protected:
    std::function<bool()> CheckCondition;
    std::function<void()> EndTask;
};

/// One that is disposed `expire` seconds after it was made; never if that is negative.
class ExpirableIntervalTask : public IntervalTask {
public:
    ExpirableIntervalTask(std::function<void()> task, std::function<bool()> checkCondition,
                          std::function<void()> endTask, float delay, float interval, float expire,
                          bool startImmediatly);
    void Execute() override;

private:
    double expires = std::numeric_limits<double>::infinity();
};

/// Several callbacks at one time, in order. One that throws stops those behind it.
class GroupTask : public TimerJob {
public:
    /// Functions don't compare, so each has a number: the first ones count from 0, AddTask tells those of the others.
    GroupTask(std::vector<std::function<void()>> newTasks, double executedTicks);
    int AddTask(std::function<void()> task);
    void RemoveTask(int number);
    int IndexOf(int number) const; // its place in the order; -1 if it has none
    void Execute() override;

private:
    std::vector<std::pair<int, std::function<void()>>> scheduledTasks;
    int added = 0;
};

/// A sample of a job of its own kind: due in 3 to 9 seconds, when it cancels itself by the toss of a coin.
class CustomTimerTaskObject : public TimerJob {
public:
    CustomTimerTaskObject();
    const int secretKey; // counts them, from 1
    void Execute() override;
};

#pragma once
#include "engine/Ref.h"

#include <functional>
#include <limits>
#include <memory>
#include <vector>

/// A job that GlobalDispatchTimer runs when it is due. Due times are real seconds since start-up.
class TimerJob : public std::enable_shared_from_this<TimerJob> {
public:
    TimerJob() = default;
    TimerJob(std::function<void()> action, double executedTicks)
        : action(std::move(action)), executedTicks(executedTicks) {}
    virtual ~TimerJob() = default;

    double ExecutedTicks() const { return executedTicks; } // the due time
    void Dispose() { isDeActivated = true; }               // cancels the job
    virtual void Execute();

protected:
    friend class GlobalDispatchTimer;
    bool isDeActivated = false;
    std::function<void()> action;
    double executedTicks = 0;
    Life boundTo;
};

/// Runs repeatedly until it is disposed, or until checkCondition, called after each run, returns false. Then endTask
/// runs once, even if the object that the task was bound to is gone: pass a Bound function if it uses that object. Push
/// the task to start it:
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

/// An IntervalTask that ends instead of its first run due `expire` seconds or more after its creation. If `expire` is
/// negative, there is no such limit.
class ExpirableIntervalTask : public IntervalTask {
public:
    ExpirableIntervalTask(std::function<void()> task, std::function<bool()> checkCondition,
                          std::function<void()> endTask, float delay, float interval, float expire,
                          bool startImmediatly);
    void Execute() override;

private:
    double expires = std::numeric_limits<double>::infinity();
};

/// Runs several callbacks at the same time, in order. If one throws, the rest don't run.
class GroupTask : public TimerJob {
public:
    /// Functions can't be compared, so each task has a number: newTasks count from 0, and AddTask returns its task's
    /// number.
    GroupTask(std::vector<std::function<void()>> newTasks, double executedTicks);
    int AddTask(std::function<void()> task);
    void RemoveTask(int number);
    int IndexOf(int number) const; // the task's position in the order; -1 if there is no such task
    void Execute() override;

private:
    std::vector<std::pair<int, std::function<void()>>> scheduledTasks;
    int added = 0;
};

/// An example of a custom job: due in 3 to 9 seconds, when it cancels itself with a 50% chance.
class CustomTimerTaskObject : public TimerJob {
public:
    CustomTimerTaskObject();
    const int secretKey; // these jobs are numbered from 1
    void Execute() override;
};

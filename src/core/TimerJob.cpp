/*
 * Runs timed jobs: a repeating task does its work, checks whether to go on and then queues itself
 * again with the dispatcher, while a group runs a list of functions in one go.
 */
#include "core/TimerJob.h"

#include "core/GlobalDispatchTimer.h"

#include <algorithm>

void TimerJob::Execute() {
    if (!isDeActivated && action) action();
}

// With delay 0.5 and interval 2 the first run is set for 0.5 if startImmediatly is true and for 2
// otherwise.
IntervalTask::IntervalTask(std::function<void()> task, std::function<bool()> checkCondition,
                           std::function<void()> endTask, float delay, float interval, bool startImmediatly)
    : TimerJob(std::move(task), GlobalDispatchTimer::NormalizeTime(startImmediatly ? delay : interval)),
      Interval(interval),
      CheckCondition(std::move(checkCondition)),
      EndTask(std::move(endTask)) {}

void IntervalTask::Execute() {
    TimerJob::Execute();
    // Checked after the action, so an action that deactivates its own job still gets EndTask and
    // is not queued again.
    if (isDeActivated || (CheckCondition && !CheckCondition())) {
        if (EndTask) EndTask();
        return;
    }
    executedTicks = GlobalDispatchTimer::NormalizeTime(std::max(Interval, 0.001f));  // 0 would never leave this frame
    // The job must be owned by a shared_ptr, or shared_from_this throws.
    if (auto dispatcher = GlobalDispatchTimer::Instance()) dispatcher->PushTimerJob(shared_from_this());
}

ExpirableIntervalTask::ExpirableIntervalTask(std::function<void()> task, std::function<bool()> checkCondition,
                                             std::function<void()> endTask, float delay, float interval, float expire,
                                             bool startImmediatly)
    : IntervalTask(std::move(task), std::move(checkCondition), std::move(endTask), delay, interval, startImmediatly) {
    if (expire >= 0) expires = GlobalDispatchTimer::NormalizeTime(expire);
}

void ExpirableIntervalTask::Execute() {
    // A run due exactly at expires already counts as expired.
    if (executedTicks >= expires) Dispose();
    IntervalTask::Execute();
}

void GroupTask::Execute() {
    if (isDeActivated) return;
    // Works on a copy, so a task may change scheduledTasks; what it adds runs next time.
    for (const auto& task : std::vector(scheduledTasks))
        if (task) task();
}

#include "ground/core/time/TimerJob.h"

#include "engine/Numbers.h"
#include "engine/PerRun.h"
#include "ground/core/time/GlobalDispatchTimer.h"

#include <algorithm>

void TimerJob::Execute() {
    if (!isDeActivated && action) action();
}

IntervalTask::IntervalTask(std::function<void()> task, std::function<bool()> checkCondition,
                           std::function<void()> endTask, float delay, float interval, bool startImmediatly)
    : TimerJob(std::move(task), GlobalDispatchTimer::NormalizeTime(startImmediatly ? delay : interval)),
      Interval(interval), CheckCondition(std::move(checkCondition)), EndTask(std::move(endTask)) {}

void IntervalTask::Execute() {
    TimerJob::Execute();
    if (isDeActivated || (CheckCondition && !CheckCondition())) {
        if (EndTask) EndTask();
        return;
    }
    executedTicks = GlobalDispatchTimer::NormalizeTime(std::max(Interval, 0.001f)); // 0 would loop within this frame
    if (auto dispatcher = GlobalDispatchTimer::Instance()) dispatcher->PushTimerJob(shared_from_this());
}

ExpirableIntervalTask::ExpirableIntervalTask(std::function<void()> task, std::function<bool()> checkCondition,
                                             std::function<void()> endTask, float delay, float interval, float expire,
                                             bool startImmediatly)
    : IntervalTask(std::move(task), std::move(checkCondition), std::move(endTask), delay, interval, startImmediatly) {
    if (expire >= 0) expires = GlobalDispatchTimer::NormalizeTime(expire);
}

void ExpirableIntervalTask::Execute() {
    if (executedTicks >= expires) Dispose();
    IntervalTask::Execute();
}

GroupTask::GroupTask(std::vector<std::function<void()>> newTasks, double executedTicks)
    : TimerJob(nullptr, executedTicks) {
    for (auto& task : newTasks) AddTask(std::move(task));
}

int GroupTask::AddTask(std::function<void()> task) {
    return scheduledTasks.emplace_back(added++, std::move(task)).first;
}
void GroupTask::RemoveTask(int number) {
    if (const int place = IndexOf(number); place >= 0) scheduledTasks.erase(scheduledTasks.begin() + place);
}
int GroupTask::IndexOf(int number) const {
    for (size_t i = 0; i < scheduledTasks.size(); i++)
        if (scheduledTasks[i].first == number) return static_cast<int>(i);
    return -1;
}

void GroupTask::Execute() {
    if (isDeActivated) return;
    for (const auto& [number, task] : std::vector(scheduledTasks))
        if (task) task();
}

static PerRun<int> issuedKey;

CustomTimerTaskObject::CustomTimerTaskObject()
    : TimerJob(nullptr, GlobalDispatchTimer::NormalizeTime(static_cast<float>(Random::Range(3, 10)))),
      secretKey(++*issuedKey) {}

void CustomTimerTaskObject::Execute() {
    if (Random::Range(0, 2) == 0) Dispose();
}

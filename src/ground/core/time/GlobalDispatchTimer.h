#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "ground/core/time/TimerJob.h"

#include <queue>

enum class GDT_STATUS : int { UNINITIALIZED = 0, RUNNING = 1, STOP = 2 };

/// Runs the timer jobs that are due, once a frame after every component's OnFrame: the earliest first, and jobs for the
/// same time in the order in which they were pushed. Uses real time, so the game's time scale doesn't matter. An
/// exception in a job doesn't affect the others.
///     timer = GlobalDispatchTimer::Instance()->PushTimerJob([this] { Close(); }, 5, this);
///     timer->Dispose(); // cancels it
class GlobalDispatchTimer : public Component {
public:
    /// Created on first access; null while the game isn't running.
    static Ref<GlobalDispatchTimer> Instance();

    /// Seconds or a span from now, or a local date: `PushTimerJob(task, DateTime::Today().AddDays(1))`.
    struct Delay {
        Delay(float seconds) : seconds(seconds), valid(seconds >= 0) {}
        Delay(TimeSpan span) : seconds(span.TotalSeconds()), valid(seconds >= 0) {}
        Delay(DateTime date) : seconds((date - DateTime::Now()).TotalSeconds()), valid(seconds > 0) {}
        double seconds;
        bool valid;
    };
    static double NormalizeTime(Delay delay); // the due time of a job with this delay

    void PushJob(std::function<void()> timerTask); // due now
    /// Returns the job, or null for a time in the past.
    std::shared_ptr<TimerJob> PushTimerJob(std::function<void()> timerTask, Delay delay);
    void PushTimerJob(std::shared_ptr<TimerJob> job);

    // These also cancel the job when bindTarget, a scene object or component, is destroyed. If bindTarget is null, they
    // push nothing.
    std::shared_ptr<TimerJob> PushTimerJob(std::function<void()> timerTask, Delay delay, Ref<Mortal> bindTarget);
    void PushTimerJob(std::shared_ptr<TimerJob> job, Ref<Mortal> bindTarget);

    void Stop() { isRunning = false; } // no job runs any more, but jobs can still be pushed
    void Resume() { isRunning = true; }
    void Reset() { timedJobQueue = {}; }                                             // drops every job
    long long Count() const { return static_cast<long long>(timedJobQueue.size()); } // includes cancelled jobs
    static GDT_STATUS Status();

    void OnWake() override;
    void OnAfterFrame() override;
    void OnDestroy() override { Reset(); }

private:
    struct Entry {
        double due;
        long long number;
        std::shared_ptr<TimerJob> job;
        bool operator<(const Entry& b) const { return due != b.due ? due > b.due : number > b.number; }
    };
    std::priority_queue<Entry> timedJobQueue;
    long long pushed = 0;
    bool isRunning = true;
};

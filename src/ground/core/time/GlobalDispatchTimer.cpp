#include "ground/core/time/GlobalDispatchTimer.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/Scene.h"

static PerRun<Ref<GlobalDispatchTimer>> instance;

Ref<GlobalDispatchTimer> GlobalDispatchTimer::Instance() {
    if (!*instance && Engine::IsPlaying()) {
        *instance = Scene::Find<GlobalDispatchTimer>(true);
        if (!*instance) SceneObject::Create("GlobalDispatchTimer")->Add<GlobalDispatchTimer>();
    }
    return *instance;
}

void GlobalDispatchTimer::OnWake() {
    *instance = this;
    Object().KeepAcrossScenes();
}

GDT_STATUS GlobalDispatchTimer::Status() {
    if (!*instance) return GDT_STATUS::UNINITIALIZED;
    return (*instance)->isRunning ? GDT_STATUS::RUNNING : GDT_STATUS::STOP;
}

double GlobalDispatchTimer::NormalizeTime(Delay delay) { return Clock::RealTime() + delay.seconds; }

// Pushing.

void GlobalDispatchTimer::PushJob(std::function<void()> timerTask) { PushTimerJob(std::move(timerTask), 0); }

std::shared_ptr<TimerJob> GlobalDispatchTimer::PushTimerJob(std::function<void()> timerTask, Delay delay) {
    if (!delay.valid) return nullptr;
    auto job = std::make_shared<TimerJob>(std::move(timerTask), NormalizeTime(delay));
    PushTimerJob(job);
    return job;
}
std::shared_ptr<TimerJob> GlobalDispatchTimer::PushTimerJob(std::function<void()> timerTask, Delay delay,
                                                            Ref<Mortal> bindTarget) {
    auto job = bindTarget ? PushTimerJob(std::move(timerTask), delay) : nullptr;
    if (job) job->boundTo = bindTarget.Life();
    return job;
}

void GlobalDispatchTimer::PushTimerJob(std::shared_ptr<TimerJob> job) {
    if (job) timedJobQueue.push({job->executedTicks, ++pushed, job});
}
void GlobalDispatchTimer::PushTimerJob(std::shared_ptr<TimerJob> job, Ref<Mortal> bindTarget) {
    if (!job || !bindTarget) return;
    job->boundTo = bindTarget.Life();
    PushTimerJob(std::move(job));
}

// Dispatch.

void GlobalDispatchTimer::OnAfterFrame() {
    while (isRunning && !timedJobQueue.empty() && Clock::Reached(timedJobQueue.top().due)) {
        const auto job = timedJobQueue.top().job;
        timedJobQueue.pop(); // before it runs, since the job may push, reset or stop
        if (job->boundTo.Ended()) job->Dispose();
        try {
            job->Execute();
        } catch (...) { // the other jobs must still run
            PlatformLog::DroppedException("timer job");
        }
    }
}

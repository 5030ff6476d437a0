/*
 * Runs the app's main loop and the start and end of a run. Other threads hand their results over
 * through Post, which queues functions under postLock, and Frame calls them on the main thread
 * before input and scene steps. The same lock and condition variable let WaitForTasks sleep until
 * there is something to do. The signals and the flags for pausing and quitting last for one run.
 */
#include "engine/Engine.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/Scene.h"
#include "engine/SeenTime.h"
#include "engine/device/Input.h"
#include "engine/device/Preferences.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace {

// Set again by each Engine, as a run belongs to the thread that creates it.
std::thread::id mainThread = std::this_thread::get_id();
std::atomic<bool> playing = false;
Engine::Settings settings;
PerRun<bool> paused, quitAsked;
std::mutex postLock;
std::vector<std::function<void()>> posted, running;
std::condition_variable postedOrDone; // notified when a function is posted or a background task ends
int tasks = 0, tasksDone = 0;         // guarded by postLock

void RunPosted() {
    {
        // The lock is held for the swap only, so the functions can call Post themselves; what they
        // post waits for the next frame.
        std::lock_guard guard(postLock);
        running.swap(posted);
    }
    // Each function has its own try, so one that throws doesn't keep the others from running.
    for (auto& function : running) try {
            function();
        } catch (...) {
            PlatformLog::CurrentException("posted call");
        }
    running.clear();
}

// Takes the handlers out before calling them, so a handler added during the calls lands in the
// fresh signal and gets its turn in the next round.
void StopThreads() {
    while (!Engine::OnEnding().Empty()) std::exchange(Engine::OnEnding(), {})();
}

void Suspend() {
    Engine::OnSuspend()();
    Preferences::Save(); // last, as the handlers may save preferences too
}

} // namespace

Engine::Engine(Settings chosen) {
    // Checked before anything is changed, so a refused second Engine leaves the current run as it
    // was.
    if (playing) throw NotSupportedError("there is a run already");
    settings = chosen;
    mainThread = std::this_thread::get_id();
    Clock::BeginRun();
    playing = true;
}

// Threads stop first, while the scene objects they may use still exist. Saving comes after the
// scene has ended, so it includes what objects store while they are destroyed.
Engine::~Engine() {
    StopThreads();
    Scene::EndRun();
    Suspend();
    StopThreads(); // the calls above may have started threads
    playing = false;
    for (bool more = true; more;) { // destroying a function may post another one
        // Declared before the guard and so destroyed after it: the functions' destructors may call
        // Post, which needs the lock.
        std::vector<std::function<void()>> dropped;
        std::lock_guard guard(postLock);
        dropped.swap(posted);
        more = !dropped.empty();
    }
    // Comes last because the steps above still use the signals, which are PerRun variables.
    PerSpanBase::End(0);
}

void Engine::Frame() {
    using enum RoutineWait::Until;
    Clock::BeginFrame();
    RunPosted();
    OnInput()();
    Input::BeginFrame();
    while (Clock::BeginFixedStep()) {
        Scene::Call(Moment::FixedStep);
        Scene::StepRoutines(FixedStep);
    }
    Clock::EndFixedSteps();
    Scene::Call(Moment::Frame);
    Scene::StepRoutines(NextFrame);
    Scene::Call(Moment::AfterFrame);
    Scene::Call(Moment::LateFrame);
    OnDraw()();
    Scene::StepRoutines(EndOfFrame);
    Scene::EndFrame();
    OnFrameEnd()();
}

bool Engine::IsPlaying() { return playing; }
bool Engine::IsDevelopment() { return settings.development; }

void Engine::SetPaused(bool on) {
    // A repeated call must not notify the scene or save again.
    if (*paused == on) return;
    *paused = on;
    // Objects hear of the pause before Suspend, so data they change in response is still saved.
    Scene::Call(Moment::Pause, on);
    if (on) Suspend();
}

// A long frame counts as 0.1 s at most: after a hang of 2 s, the result is 0.1.
float SeenSeconds() { return *paused ? 0 : std::min(Clock::UnscaledDeltaTime(), 0.1f); }

void Engine::Quit() { *quitAsked = true; }
bool Engine::QuitAsked() { return *quitAsked; }

static PerRun<Signal<>> input, draw, frameEnd, suspend, ending;
Signal<>& Engine::OnInput() { return *input; }
Signal<>& Engine::OnDraw() { return *draw; }
Signal<>& Engine::OnSuspend() { return *suspend; }
Signal<>& Engine::OnFrameEnd() { return *frameEnd; }
Signal<>& Engine::OnEnding() { return *ending; }

void Engine::Post(std::function<void()> function) {
    std::lock_guard guard(postLock);
    if (playing) posted.push_back(std::move(function));
    postedOrDone.notify_all();
}

Engine::BackgroundTask::BackgroundTask() {
    std::lock_guard guard(postLock);
    tasks++;
}
Engine::BackgroundTask::~BackgroundTask() {
    std::lock_guard guard(postLock);
    tasks--;
    tasksDone++;
    postedOrDone.notify_all();
}
// Returns true after a timeout too. It compares tasksDone instead of tasks, because one task
// ending while another starts leaves tasks unchanged. A function that is already posted ends the
// wait at once.
bool Engine::WaitForTasks(double mostSeconds) {
    std::unique_lock guard(postLock);
    if (tasks == 0) return false;
    postedOrDone.wait_for(guard, std::chrono::duration<double>(mostSeconds),
                          [before = tasksDone] { return tasksDone != before || !posted.empty(); });
    return true;
}

bool Engine::IsMainThread() { return std::this_thread::get_id() == mainThread; }

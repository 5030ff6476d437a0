#pragma once
#include "engine/Signal.h"

/// One run of the app, which lasts as long as this object. Its destructor destroys every scene object and resets every
/// PerRun variable to its initial value. Only one Engine can exist at a time.
class Engine {
public:
    struct Settings {
        bool development = true; // logging and checks that a release leaves out
    };
    Engine() : Engine(Settings{}) {}
    explicit Engine(Settings settings);
    ~Engine();

    /// Runs the main loop once: input, fixed steps, OnFrame, routines and timer jobs, OnLateFrame, drawing, and freeing
    /// destroyed objects.
    void Frame();

    static bool IsPlaying(); // false outside a run
    static bool IsDevelopment();

    /// Call when the app goes to the background or comes back.
    static void SetPaused(bool paused);
    /// Has the main loop end after this frame.
    static void Quit();
    static bool QuitAsked();

    // Events in each frame, for other parts of `engine` that have work to do then.
    static Signal<>& OnInput();
    static Signal<>& OnDraw();
    /// Fires when the app goes to the background or ends: save unsaved data here.
    static Signal<>& OnSuspend();
    static Signal<>& OnFrameEnd(); // after the routines that wait for the end of the frame
    /// Fires at the end of the run, while all objects still exist: stop threads here. A handler that is added later is
    /// called once the objects are gone.
    static Signal<>& OnEnding();

    /// Runs a function on the main thread at the start of the next frame, for results from other threads. Functions
    /// that are still waiting when the run ends are dropped.
    static void Post(std::function<void()> function);
    static bool IsMainThread();

    /// Marks a background task for WaitForTasks: create one when another thread starts to work for this run, and
    /// destroy it when that work is done.
    struct BackgroundTask {
        BackgroundTask();
        ~BackgroundTask();
        BackgroundTask(const BackgroundTask&) = delete;
    };
    /// For callers that run frames only to wait for background tasks: sleeps until a task ends or a function is posted,
    /// at most `mostSeconds`. Returns false immediately if no task is running.
    static bool WaitForTasks(double mostSeconds);
};

#pragma once
#include "engine/Signal.h"

/// One run of the app: from its construction until its end objects live and frames pass. The end destroys every object
/// and returns every PerRun variable to its initial value. Only one exists at a time.
class Engine {
public:
    struct Settings {
        bool development = true; // logging and checks that a release leaves out
    };
    Engine() : Engine(Settings{}) {}
    explicit Engine(Settings settings);
    ~Engine();

    /// One turn of the main loop: input, fixed steps, frame calls, routines and timer jobs, late calls, drawing, and
    /// the end of what was destroyed.
    void Frame();

    static bool IsPlaying(); // false outside a run
    static bool IsDevelopment();

    /// The app goes to the background or comes back.
    static void SetPaused(bool paused);
    /// Asks the main loop to end after this frame.
    static void Quit();
    static bool QuitAsked();

    // The places in a frame where the other parts of this layer do their work.
    static Signal<>& OnInput();
    static Signal<>& OnDraw();
    /// The app goes to the background or ends: what is unsaved is to be saved now.
    static Signal<>& OnSuspend();
    static Signal<>& OnFrameEnd(); // after the routines that wait for the end of the frame
    /// Fires at the end of the run while everything still lives: threads stop here. A handler that is added after that
    /// is called once the objects are gone.
    static Signal<>& OnEnding();

    /// Runs a function on the main thread, in the next frame's input pass; for results of other threads. What the run's
    /// end leaves over is dropped.
    static void Post(std::function<void()> function);
    static bool IsMainThread();

    /// Held by what other threads do for the run.
    struct Errand {
        Errand();
        ~Errand();
        Errand(const Errand&) = delete;
    };
    /// For who runs frames only to see such errands end: sleeps until one has, or a function was posted, but no longer
    /// than that. False at once if there is none.
    static bool Rest(double mostSeconds);
};

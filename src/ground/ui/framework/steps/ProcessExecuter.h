#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/steps/Process.h"

/// Runs a queue of steps on a component, one at a time and by the real clock. Steps may add to it, stop it and start it
/// anew.
class ProcessExecuter : public Mortal {
public:
    enum Hint : int {
        None = 0,
        ImmediateStart = 1, // the next step starts in the frame in which one finishes
        UseDeltaTime = 2,   // by the game's clock
    };
    explicit ProcessExecuter(Ref<Component> owner) : owner(owner) {}
    ProcessExecuter(const ProcessExecuter&) = delete;
    int performanceHint = None;

    void AddProcess(std::shared_ptr<Process> step) { processList.push_back(std::move(step)); }
    void AddProcess(const Processes& steps) { processList.insert(processList.end(), steps.begin(), steps.end()); }
    void AddParallelProcesses(Processes steps) { AddProcess(std::make_shared<ParallelProcess>(std::move(steps))); }

    /// The first pass runs inside this call. Without autoStop it goes on waiting for more steps.
    void StartProcess(bool autoStop);
    bool IsRunning() const { return run != 0; }
    /// For the owner's OnEnable: a window that opens over it switches it off, which ends the routine amid the steps.
    void Resume() {
        if (IsRunning()) StartProcess(autoStop);
    }
    /// To the running step; dropped if there is none.
    void SendMessageToProcess(const std::string& message, const std::any& data = {});
    /// Cuts the running step short, and drops all.
    void StopProcess();

private:
    static Routine ProcessRoutine(Ref<ProcessExecuter> self, int run);
    static void Pass(Ref<ProcessExecuter> self, int run);

    Ref<Component> owner;
    Processes processList;
    int run = 0, runs = 0; // a routine goes on while its own number is the current one
    bool autoStop = false;
    double lastTime = 0;
};

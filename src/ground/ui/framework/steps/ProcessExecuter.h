#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/steps/Process.h"

/// Runs a queue of steps for a component, one at a time, in real time. Steps may add others, and stop and restart the
/// queue.
class ProcessExecuter : public Mortal {
public:
    enum Hint : int {
        None = 0,
        ImmediateStart = 1, // each step starts in the frame in which the previous one finishes
        UseDeltaTime = 2,   // use game time
    };
    explicit ProcessExecuter(Ref<Component> owner) : owner(owner) {}
    ProcessExecuter(const ProcessExecuter&) = delete;
    int performanceHint = None;

    void AddProcess(std::shared_ptr<Process> step) { processList.push_back(std::move(step)); }
    void AddProcess(const Processes& steps) { processList.insert(processList.end(), steps.begin(), steps.end()); }
    void AddParallelProcesses(Processes steps) { AddProcess(std::make_shared<ParallelProcess>(std::move(steps))); }

    /// The first steps run inside this call. Without autoStop, the queue then keeps waiting for more steps.
    void StartProcess(bool autoStop);
    bool IsRunning() const { return run != 0; }
    /// Call this in the owner's OnEnable: a window that opens in front deactivates the owner, which stops the routine
    /// in the middle of the steps.
    void Resume() {
        if (IsRunning()) StartProcess(autoStop);
    }
    /// Sends a message to the current step; ignored if there is none.
    void SendMessageToProcess(const std::string& message, const std::any& data = {});
    /// Interrupts the current step and drops all others.
    void StopProcess();

private:
    static Routine ProcessRoutine(Ref<ProcessExecuter> self, int run);
    static void Pass(Ref<ProcessExecuter> self, int run);

    Ref<Component> owner;
    Processes processList;
    int run = 0, runs = 0; // a routine stops when its number is no longer the current one
    bool autoStop = false;
    double lastTime = 0;
};

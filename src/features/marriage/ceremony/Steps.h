#pragma once
#include "engine/Vector.h"
#include "ground/ui/framework/steps/Process.h"

#include <functional>

/// A step that calls a function once. The second function reverts that, and is called if the steps are stopped.
class NowStep : public Process {
public:
    NowStep(std::function<void()> work, std::function<void()> onStop)
        : work(std::move(work)), onStop(std::move(onStop)) {}
    void StartTask() override {
        work();
        SetState(ProcessState::Finish);
    }
    void StopTask() override {}
    void OnExecutorStop() override {
        if (onStop) onStop();
    }

private:
    std::function<void()> work, onStop;
};

inline std::shared_ptr<Process> Now(std::function<void()> work, std::function<void()> onStop = {}) {
    return std::make_shared<NowStep>(std::move(work), std::move(onStop));
}
/// Calls `work` at this point, or else when the steps are stopped.
inline std::shared_ptr<Process> NowOrOnStop(const std::function<void()>& work) { return Now(work, work); }

Vector2 InUnitDisc(); // a random point, for shaking

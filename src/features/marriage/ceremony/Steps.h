#pragma once
#include "engine/Vector.h"
#include "ground/ui/framework/steps/Process.h"

#include <functional>

/// A step that does its work and is over. The second function undoes it if the show ends before its turn comes.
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
/// Whatever it does must be done at the latest when the show ends.
inline std::shared_ptr<Process> NowOrOnStop(const std::function<void()>& work) { return Now(work, work); }

Vector2 InUnitDisc(); // a random point, for what trembles

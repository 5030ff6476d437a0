#pragma once
#include "ground/ui/framework/steps/Process.h"

#include <functional>

/// A timed part of showing a line of talk: calls `begin`, then waits. If the line is interrupted, calls `settle`.
class TimedProcess : public Process {
public:
    using Action = std::function<void()>;
    static std::shared_ptr<Process> Of(Action begin, Action settle = {}, float seconds = 0) {
        const auto step = std::make_shared<TimedProcess>();
        step->begin = std::move(begin);
        step->settle = std::move(settle);
        step->secondsLeft = seconds;
        return step;
    }

    void StartTask() override {
        if (begin) begin();
        Update(0);
    }
    void Update(float dt) override {
        if (!((secondsLeft -= dt) > 0)) SetState(ProcessState::Finish);
    }
    void StopTask() override {}
    void OnExecutorStop() override {
        if (settle) settle();
    }

private:
    Action begin, settle;
    float secondsLeft = 0;
};

#include "ground/ui/framework/steps/ProcessExecuter.h"

#include "engine/Clock.h"

void ProcessExecuter::StartProcess(bool stopWhenEmpty) {
    autoStop = stopWhenEmpty;
    run = ++runs;
    if (owner) owner->StartRoutine(ProcessRoutine(this, run));
}

Routine ProcessExecuter::ProcessRoutine(Ref<ProcessExecuter> self, int run) {
    while (self && self->run == run) {
        Pass(self, run);
        co_yield nullptr;
    }
}

// A step may do anything to its executer, and even destroy it.
void ProcessExecuter::Pass(Ref<ProcessExecuter> self, int run) {
    while (self && self->run == run) {
        Processes& list = self->processList;
        if (list.empty()) {
            if (self->autoStop) self->run = 0;
            return;
        }
        const auto step = list.front();
        if (step->IsFinished()) {
            list.insert(list.erase(list.begin()), step->NextProcess.begin(), step->NextProcess.end());
        } else if (!step->IsRunning()) {
            step->Start();
            if (self) self->lastTime = Clock::RealTime();
        } else {
            const int hints = self->performanceHint;
            const double now = Clock::RealTime(), dt = now - std::exchange(self->lastTime, now);
            step->Update(dt == 0 || hints & UseDeltaTime ? Clock::DeltaTime() : static_cast<float>(dt));
            if (!(hints & ImmediateStart) || !step->IsFinished()) return;
        }
    }
}

void ProcessExecuter::SendMessageToProcess(const std::string& message, const std::any& data) {
    if (processList.empty()) return;
    if (const auto step = processList.front(); step->IsRunning()) step->OnMessageSent(message, data);
}

void ProcessExecuter::StopProcess() {
    run = 0;
    const Processes dropped = std::exchange(processList, {});
    if (!dropped.empty() && dropped.front()->IsRunning()) dropped.front()->StopTask();
    for (const auto& each : dropped) each->OnExecutorStop();
}

#include "ground/ui/framework/steps/Process.h"

#include <algorithm>

void Process::Start() {
    State = ProcessState::Process;
    StartTask();
}

void Process::SetState(ProcessState state, Processes nextProcess) {
    State = state;
    NextProcess = std::move(nextProcess);
}

static void ForUnfinished(const Processes& processes, void (Process::*call)()) {
    for (const auto& each : processes)
        if (!each->IsFinished()) (*each.*call)();
}

Process* SequenceProcess::Current() const {
    return curProc >= 0 && curProc < std::ssize(processes) ? processes[static_cast<size_t>(curProc)].get() : nullptr;
}

void SequenceProcess::Advance() {
    while (Current() && Current()->IsFinished()) {
        curProc++;
        if (Current()) Current()->Start();
        if (performanceHint != ImmediateStart) break;
    }
    if (curProc == std::ssize(processes)) SetState(ProcessState::Finish);
}

void SequenceProcess::StartTask() {
    curProc = 0;
    if (Current()) Current()->Start();
    Advance();
}

void SequenceProcess::Update(float dt) {
    if (Current()) Current()->Update(dt);
    Advance();
}

void SequenceProcess::OnMessageSent(const std::string& message, const std::any& data) {
    if (Current() && Current()->IsRunning()) Current()->OnMessageSent(message, data);
}

void SequenceProcess::StopTask() {
    if (Current() && !Current()->IsFinished()) Current()->StopTask();
}

void SequenceProcess::OnExecutorStop() { ForUnfinished(processes, &Process::OnExecutorStop); }

void ParallelProcess::FinishIfAllHave() {
    if (std::ranges::none_of(processes, &Process::IsRunning)) SetState(ProcessState::Finish);
}

void ParallelProcess::StartTask() {
    for (const auto& each : processes) each->Start();
    FinishIfAllHave();
}

void ParallelProcess::Update(float dt) {
    for (const auto& each : processes)
        if (!each->IsFinished()) each->Update(dt);
    FinishIfAllHave();
}

void ParallelProcess::OnMessageSent(const std::string& message, const std::any& data) {
    for (const auto& each : processes) each->OnMessageSent(message, data);
}

void ParallelProcess::StopTask() { ForUnfinished(processes, &Process::StopTask); }
void ParallelProcess::OnExecutorStop() { ForUnfinished(processes, &Process::OnExecutorStop); }

void DelayProcess::Finish() { SetState(ProcessState::Finish, nextProcess ? Processes{nextProcess} : Processes{}); }

void DelayProcess::StartTask() {
    elapsedTime = 0;
    if (animationTime == 0) Finish();
}

void DelayProcess::Update(float dt) {
    elapsedTime += dt;
    if (elapsedTime > animationTime) Finish();
}

#pragma once
#include <any>
#include <memory>
#include <string>
#include <vector>

enum class ProcessState : int { Wait = 0, Process = 1, Finish = 2 };

class Process;
using Processes = std::vector<std::shared_ptr<Process>>;

/// A step of a presentation. It ends with SetState(ProcessState::Finish), and can name the next steps.
class Process {
public:
    virtual ~Process() = default;
    ProcessState State = ProcessState::Wait;
    Processes NextProcess;

    void Start();
    void SetState(ProcessState state, Processes nextProcess = {});
    bool IsRunning() const { return State == ProcessState::Process; }
    bool IsFinished() const { return State == ProcessState::Finish; }

    virtual void StartTask() = 0;
    virtual void Update([[maybe_unused]] float dt) {}
    virtual void OnMessageSent([[maybe_unused]] const std::string& message, [[maybe_unused]] const std::any& data) {}
    virtual void StopTask() = 0;     // called if the step is interrupted
    virtual void OnExecutorStop() {} // called if the step is dropped, whether it was started or not
};

/// Runs steps one after another. Next steps that they name are ignored.
class SequenceProcess : public Process {
public:
    enum Hint : int { None = 0, ImmediateStart = 1 }; // steps that finish immediately are all run in the same frame
    explicit SequenceProcess(Processes processes) : processes(std::move(processes)) {}
    Hint performanceHint = None;

    void StartTask() override;
    void Update(float dt) override;
    void OnMessageSent(const std::string& message, const std::any& data) override;
    void StopTask() override;
    void OnExecutorStop() override;

private:
    Process* Current() const;
    void Advance();
    Processes processes;
    int curProc = -1;
};

/// Runs steps in parallel. Next steps that they name are ignored.
class ParallelProcess : public Process {
public:
    explicit ParallelProcess(Processes processes) : processes(std::move(processes)) {}

    void StartTask() override;
    void Update(float dt) override;
    void OnMessageSent(const std::string& message, const std::any& data) override;
    void StopTask() override;
    void OnExecutorStop() override;

private:
    void FinishIfAllHave();
    Processes processes;
};

/// Waits until more than this number of seconds has passed.
class DelayProcess : public Process {
public:
    explicit DelayProcess(float animationTime, std::shared_ptr<Process> nextProcess = nullptr)
        : nextProcess(std::move(nextProcess)), animationTime(animationTime) {}

    void StartTask() override;
    void Update(float dt) override;
    void StopTask() override {}

private:
    void Finish();
    std::shared_ptr<Process> nextProcess;
    float animationTime, elapsedTime = 0;
};

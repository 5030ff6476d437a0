#pragma once
#include "engine/SceneObject.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

/// Steps on an object of their own, so that they can go on after their window has closed.
class ProcessExecutingBehaviour : public Component {
public:
    /// A new one each time; the caller destroys its object.
    static Ref<ProcessExecutingBehaviour> GetInstance() {
        return SceneObject::Create("ProcessExecutingBehaviour")->Add<ProcessExecutingBehaviour>();
    }
    bool IsRunning() const { return pe.IsRunning(); }
    void AddProcess(const Processes& steps) { pe.AddProcess(steps); }
    void AddParallelProcesses(Processes steps) { pe.AddParallelProcesses(std::move(steps)); }
    void StartProcess(bool autoStop) { pe.StartProcess(autoStop); }
    void SendMessageToProcess(const std::string& message, const std::any& data = {}) {
        pe.SendMessageToProcess(message, data);
    }
    void StopProcess() { pe.StopProcess(); }

private:
    ProcessExecuter pe{this};
};

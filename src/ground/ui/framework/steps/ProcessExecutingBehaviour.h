#pragma once
#include "engine/SceneObject.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

/// Runs steps on a separate object, so that they can continue after their window has closed.
class ProcessExecutingBehaviour : public Component {
public:
    /// Creates a new one each time. The caller must destroy its object.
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

#pragma once
#include "engine/Component.h"
#include "engine/Promise.h"

#include <deque>

// A second way to buy with real money, as chains of small tasks. The game itself uses the PurchaseManager.

enum class TaskResult : int { None = 0, Success = 1, Error = 2, AcceptedError = 3, Cancel = 4 };

/// The results of a chain.
struct IAPReuslt {
    TaskResult payingUnexpectedTaskResult{}, purchaseTaskResult{}, queryAllProductResult{};
    std::vector<int> payedProductList;
};

/// A step of a chain. The tasks that it returns run next, before the chain's remaining steps. If a step is rejected,
/// the chain ends.
struct Task {
    using List = std::deque<Task>;
    std::function<Promise<List>(IAPReuslt& result)> StartTask;
    std::function<void(IAPReuslt& result)> ErrorOnPrevTask; // called instead if an earlier task failed
};

/// Writes Success to one of the results if the chain gets this far, or else Error.
Task WriteResult(TaskResult IAPReuslt::*which);

/// Runs a chain on the component that owns it, one step per frame.
class TaskProccess : public Mortal {
public:
    explicit TaskProccess(Component& runner) : runner(&runner) {}
    /// Stops the current chain, if any.
    void StartTask(Task::List tasks, std::function<void(const IAPReuslt&)> messageCallback);
    void StopTask() { run++; }

private:
    Routine Run(Task::List taskList, std::function<void(const IAPReuslt&)> messageCallback);
    Ref<Component> runner;
    int run = 0; // a routine with another number has been stopped
};

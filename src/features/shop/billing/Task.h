#pragma once
#include "engine/Component.h"
#include "engine/Promise.h"

#include <deque>

// A second way to buy with real money, in chains of small tasks. The game goes through the PurchaseManager.

enum class TaskResult : int { None = 0, Success = 1, Error = 2, AcceptedError = 3, Cancel = 4 };

/// What a chain has achieved.
struct IAPReuslt {
    TaskResult payingUnexpectedTaskResult{}, purchaseTaskResult{}, queryAllProductResult{};
    std::vector<int> payedProductList;
};

/// A step. It gives the steps that come next, before those that wait; rejected, it ends the chain.
struct Task {
    using List = std::deque<Task>;
    std::function<Promise<List>(IAPReuslt& result)> StartTask;
    std::function<void(IAPReuslt& result)> ErrorOnPrevTask; // instead, if an earlier one failed
};

/// Records one of the results: whether the chain came so far.
Task WriteResult(TaskResult IAPReuslt::*which);

/// Runs a chain, a step a frame, on the component that owns it.
class TaskProccess : public Mortal {
public:
    explicit TaskProccess(Component& runner) : runner(&runner) {}
    /// In place of a chain that runs.
    void StartTask(Task::List tasks, std::function<void(const IAPReuslt&)> messageCallback);
    void StopTask() { run++; }

private:
    Routine Run(Task::List taskList, std::function<void(const IAPReuslt&)> messageCallback);
    Ref<Component> runner;
    int run = 0; // a routine of another number has been stopped
};

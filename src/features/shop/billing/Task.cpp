#include "features/shop/billing/Task.h"

#include "ground/net/NetworkManager.h"

Task WriteResult(TaskResult IAPReuslt::*which) {
    return {[which](IAPReuslt& result) {
                result.*which = TaskResult::Success;
                return Promise<Task::List>::Resolved();
            },
            [which](IAPReuslt& result) { result.*which = TaskResult::Error; }};
}

void TaskProccess::StartTask(Task::List tasks, std::function<void(const IAPReuslt&)> messageCallback) {
    run++;
    runner->StartRoutine(Run(std::move(tasks), std::move(messageCallback)));
}

Routine TaskProccess::Run(Task::List taskList, std::function<void(const IAPReuslt&)> messageCallback) {
    // A task may finish after the chain was stopped, so both share ownership of the result.
    const auto result = std::make_shared<IAPReuslt>();
    const int number = run;
    *NetworkManager::IsHighPriorityResponseTime = true;
    while (!taskList.empty()) {
        const Task task = std::move(taskList.front());
        taskList.pop_front();
        const auto next = std::make_shared<std::optional<Task::List>>();
        const Promise<Task::List> running = task.StartTask(*result);
        running.Then(nullptr, [next, result](const Task::List& tasks) { *next = tasks; }).Catch(nullptr, [](auto&) {});
        while (running.Pending() && number == run) co_yield nullptr;
        if (number != run) co_return;
        if (*next) taskList.insert(taskList.begin(), (*next)->begin(), (*next)->end());
        else for (const Task& each : std::exchange(taskList, {}))
            if (each.ErrorOnPrevTask) each.ErrorOnPrevTask(*result);
        co_yield nullptr;
    }
    *NetworkManager::IsHighPriorityResponseTime = false;
    messageCallback(*result);
}

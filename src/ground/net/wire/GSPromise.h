#pragma once
#include <memory>

/// A result that a routine can wait for. All copies share the same result.
///     const GSPromise<int> count = service->RequestCount();
///     co_yield count;
///     if (count.IsSuccess()) Show(count.Response());
template <class T>
class GSPromise {
public:
    /// A second call overwrites the result.
    void Complete(bool isSuccess, T response = T()) const { *state = {true, isSuccess, std::move(response)}; }

    bool keepWaiting() const { return !state->isCompleted; }
    bool IsSuccess() const { return state->isSuccess; }
    const T& Response() const { return state->response; }

private:
    struct State {
        bool isCompleted = false, isSuccess = false;
        T response{};
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

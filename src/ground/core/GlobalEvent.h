#pragma once
#include <vector>

/// An event that files in higher libraries can handle. Each of them adds a handler before the app starts, which is then
/// called in every run:
///     inline constinit GlobalEvent<> OnJoin;                                       // in game
///     static const bool watches = OnJoin.Add([] { HouseWorkNotice::Instance(); }); // in a feature
/// The handlers belong to no object, and mustn't depend on their order.
template <class... Args>
class GlobalEvent {
public:
    using Step = void (*)(Args...);
    constexpr GlobalEvent() = default;
    bool Add(Step step) {
        steps.push_back(step);
        return true;
    }
    const std::vector<Step>& Steps() const { return steps; }
    void operator()(Args... args) const {
        for (const Step step : steps) step(args...);
    }

private:
    std::vector<Step> steps;
};

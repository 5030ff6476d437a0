#pragma once
#include <vector>

/// An occasion in every run in which the floors above have a share: a file there adds a step, before the app starts.
///     inline constinit Occasion<> OnJoin;                                          // in game
///     static const bool watches = OnJoin.Add([] { HouseWorkNotice::Instance(); }); // in a feature
/// The steps belong to no object and don't rely on each other's order.
template <class... Args>
class Occasion {
public:
    using Step = void (*)(Args...);
    constexpr Occasion() = default;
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

#pragma once
#include <algorithm>
#include <vector>

enum class E_HEALTH_STATUS : int { None = 0, Stun = 1, Sleep = 2, Freeze = 3 };

/// The status effects that currently immobilise a character, oldest first. Each AddStatus needs its own RemoveStatus.
class HealthStatusCounter {
public:
    void AddStatus(E_HEALTH_STATUS status) { statusStack.push_back(status); }
    void RemoveStatus(E_HEALTH_STATUS status) {
        if (const auto first = std::ranges::find(statusStack, status); first != statusStack.end())
            statusStack.erase(first);
    }
    bool hasStatus(E_HEALTH_STATUS status) const { return std::ranges::count(statusStack, status) > 0; }
    E_HEALTH_STATUS GetLastStatus() const { return statusStack.empty() ? E_HEALTH_STATUS::None : statusStack.back(); }
    void Reset() { statusStack.clear(); }

private:
    std::vector<E_HEALTH_STATUS> statusStack;
};

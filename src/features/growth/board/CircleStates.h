#pragma once
#include <functional>
#include <map>

struct AccountBoradData;
template <class T>
class Records;

struct CircleState {
    bool isActive = false; // what it needs is met: it can be learned
    bool isGet = false;    // learned
};

/// Where each circle of the account board stands, by id. Circles that need each other in a ring hold nothing up.
std::map<int, CircleState> CircleStates(const Records<AccountBoradData>& circles,
                                        const std::function<bool(int id)>& isLearned);

#pragma once
#include <functional>
#include <map>

struct AccountBoradData;
template <class T>
class Records;

struct CircleState {
    bool isActive = false; // the circle's requirements are met, so it can be learned
    bool isGet = false;    // learned
};

/// The state of each circle on the account board, by id. Requirements that form a cycle are ignored.
std::map<int, CircleState> CircleStates(const Records<AccountBoradData>& circles,
                                        const std::function<bool(int id)>& isLearned);

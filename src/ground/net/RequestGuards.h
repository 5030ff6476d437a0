#pragma once
#include "ground/net/RequestGuard.h"

#include <list>

/// For requests that may be sent again before the last reply has come: `guards.Free().Ask(...)`.
class RequestGuards {
public:
    RequestGuard& Free() {
        for (RequestGuard& guard : guards)
            if (guard.IsOpen()) return guard;
        return guards.emplace_back();
    }

private:
    std::list<RequestGuard> guards; // as many as there were requests waiting at the same time
};

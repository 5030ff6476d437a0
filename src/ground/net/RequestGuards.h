#pragma once
#include "ground/net/RequestGuard.h"

#include <list>

/// For what may be asked again while an answer is out: `guards.Free().Ask(...)`.
class RequestGuards {
public:
    RequestGuard& Free() {
        for (RequestGuard& guard : guards)
            if (guard.IsOpen()) return guard;
        return guards.emplace_back();
    }

private:
    std::list<RequestGuard> guards; // as many as were ever out together
};

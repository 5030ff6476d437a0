#pragma once
#include "engine/Engine.h"
#include "sample/files/PollTimeout.h"

/// Calls `turn` repeatedly until `done` returns true, usually because another thread has finished; false after a
/// timeout.
template <class Turn, class Done>
bool Await(Turn turn, Done done) {
    constexpr double rest = 0.001;
    PollTimeout timeout(60);
    while (!done()) {
        if (timeout.IsOver()) return false;
        turn();
        if (Engine::WaitForTasks(rest)) timeout.Spend(rest);
        else timeout.Nap();
    }
    return true;
}

#pragma once
#include "engine/Engine.h"
#include "sample/files/Patience.h"

/// Calls `turn` repeatedly until `done` returns true, usually because another thread has finished; false after a
/// timeout.
template <class Turn, class Done>
bool Await(Turn turn, Done done) {
    constexpr double rest = 0.001;
    Patience patience(60);
    while (!done()) {
        if (patience.IsOver()) return false;
        turn();
        if (Engine::Rest(rest)) patience.Spend(rest);
        else patience.Nap();
    }
    return true;
}

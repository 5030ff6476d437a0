#pragma once
#include "sample/server/Patience.h"

#include <thread>

/// Takes turns until something another thread works on is there; false: it never came.
template <class Turn, class Done>
bool Await(Turn turn, Done done) {
    const Patience patience(60);
    while (!done()) {
        if (patience.IsOver()) return false;
        turn();
        std::this_thread::yield();
    }
    return true;
}

#pragma once
#include "sample/server/Patience.h"

/// Takes turns until something another thread works on is there; false: it never came.
template <class Turn, class Done>
bool Await(Turn turn, Done done) {
    Patience patience(60);
    while (!done()) {
        if (patience.IsOver()) return false;
        turn();
        patience.Nap();
    }
    return true;
}

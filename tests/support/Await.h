#pragma once
#include <chrono>
#include <thread>

/// Takes turns until something another thread works on is there; false: it never came.
template <class Turn, class Done>
bool Await(Turn turn, Done done) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!done()) {
        if (std::chrono::steady_clock::now() > end) return false;
        turn();
        std::this_thread::yield();
    }
    return true;
}

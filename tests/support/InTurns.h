#pragma once
#include "engine/Numbers.h"
#include "engine/Workers.h"
#include "tests/support/ConnectionState.h"
#include "tests/support/OnlineTest.h"

/// An online world in which the same seed always gives the same run, however busy the machine is: client and server
/// take turns, and each finishes all its work before the other continues.
template <class Online>
class InTurns : public Online {
protected:
    using typename Online::Start;
    explicit InTurns(uint64_t seed, const Start& start = {}) : Online(Prepared(seed, start)) {}

    void Frame(double seconds = 0) override {
        this->Settle();
        Online::Frame(seconds);
        this->Settle();
    }

    size_t bots = 0; // connections to the server besides the client's

private:
    static const Start& Prepared(uint64_t seed, const Start& start) {
        Random::SetSeed(seed);
        Workers::StayOnMainThread();
        return start;
    }

    /// Also waits until the server knows of each new and each closed connection.
    bool IsSettled(const World& world) const override {
        const size_t own = ConnectionState::Own(eSocketType::AUTH).isOpen + ConnectionState::Own().isOpen;
        return Online::IsSettled(world) && world.users.size() == own + bots;
    }
};

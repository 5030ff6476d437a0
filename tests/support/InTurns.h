#pragma once
#include "engine/Numbers.h"
#include "engine/Workers.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/Talk.h"

/// An online world in which a seed gives the same run each time, however busy the machine is: the client and the server
/// take turns, and each has done all that it can before the other's begins.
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

    size_t bots = 0; // connected to the server beside the client

private:
    static const Start& Prepared(uint64_t seed, const Start& start) {
        Random::SetSeed(seed);
        Workers::StayOnMainThread();
        return start;
    }

    /// The server knows of each connection that began or ended, too.
    bool IsSettled(const World& world) const override {
        const size_t own = Talk::Own(eSocketType::AUTH).isOpen + Talk::Own().isOpen;
        return Online::IsSettled(world) && world.users.size() == own + bots;
    }
};

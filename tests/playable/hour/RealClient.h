#pragma once
#include "sample/launch/Launch.h"
#include "tests/support/Talk.h"
#include "tests/support/ground/Player.h"
#include "tests/support/ground/Twin.h"

#include <random>

/*
The built client as a phone starts it for the first time, in a process of its own; the test's first process is its
server. Time passes as fast as the machine allows, but loading takes its share of it: a file comes some frames after it
was asked for, now and then a reply is slow or a frame takes 200 ms. A seed gives the same delays again.

    TEST_F(RealClient, SeesTheTitle) {
        Play([&] { WaitFor("Welcome to Orvane"); });
    }
*/
class RealClient : private Twin, public testing::Test, public Player {
protected:
    RealClient();
    ~RealClient() override;

    /// In the client's process; the server's serves until it is over.
    void Play(const std::function<void()>& deeds);

    void Step(double seconds) override;
    double Played() const { return played; } // seconds of the game's clock

private:
    struct Turn { // what the client tells after a frame
        long long date;
        Talk auth, game;
        bool isOver = false;
    };
    struct Premises;

    void StartClient(const std::string& folder);
    void Serve();
    void SlowTheLine(long long date);

    std::mt19937 dice;
    std::unique_ptr<Premises> premises; // of the first process
    std::optional<Launch> client;       // of the second
    double played = 0;
    long long slowUntil = 0;
};

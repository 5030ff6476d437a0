#pragma once
#include "sample/launch/Launch.h"
#include "tests/support/ConnectionState.h"
#include "tests/support/ground/Player.h"
#include "tests/support/ground/Twin.h"

#include <random>

/*
Runs the built client in a separate process, as on a phone's first start; the test's first process is the server. The
game runs as fast as the machine allows, but with realistic delays: a file is loaded some frames after it was requested,
and now and then a reply is slow or a frame takes 200 ms. The same seed gives the same delays.

    TEST_F(RealClient, SeesTheTitle) {
        Play([&] { WaitFor("Welcome to Orvane"); });
    }
*/
class RealClient : private Twin, public testing::Test, public Player {
protected:
    RealClient();
    ~RealClient() override;

    /// Runs `deeds` in the client's process. Meanwhile, the first process is the server.
    void Play(const std::function<void()>& deeds);

    void Step(double seconds) override;
    double Played() const { return played; } // in seconds of the game's clock

private:
    struct Turn { // what the client sends after each frame
        long long date;
        ConnectionState auth, game;
        bool isOver = false;
    };
    struct Premises;

    void StartClient(const std::string& folder);
    void Serve();
    void SlowTheLine(long long date);

    std::mt19937 dice;
    std::unique_ptr<Premises> premises; // only in the server's process
    std::optional<Launch> client;       // only in the client's process
    double played = 0;
    long long slowUntil = 0;
};

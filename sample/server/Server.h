#pragma once
#include "sample/server/World.h"

#include <memory>
#include <mutex>

/// A game server to play and test against: it speaks the client's protocol on loopback and keeps its world in memory.
/// It signs users in and hands them over to itself as the game server. Features add commands as User.h tells.
class Server {
public:
    struct Settings {
        int port = 0; // if that is taken, or 0: any free one
        std::string certificateFile, keyFile;
    };
    explicit Server(const Settings& settings);
    ~Server();
    int Port() const;

    /// Runs a function that may touch the world: the server does nothing else meanwhile.
    void Do(const std::function<void(World&)>& work);

    /// For tests: the world's clock stands at that date until AdvanceTo moves it and runs the timers that fall due.
    void Hold(long long utcMilliseconds);
    void AdvanceTo(long long utcMilliseconds);
    /// For tests: while this is held, the server does nothing but what the holder asks for by Do.
    [[nodiscard]] std::unique_lock<std::recursive_mutex> StandStill();

private:
    class Loop;
    std::unique_ptr<Loop> loop;
};

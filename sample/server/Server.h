#pragma once
#include "sample/server/World.h"

#include <memory>
#include <mutex>

/// A game server for playing and testing: it speaks the client's protocol on loopback, and keeps its world in memory.
/// It is also its own authentication server. Features add commands as described in User.h.
class Server {
public:
    struct Settings {
        int port = 0; // if 0 or already in use, a free port is chosen
        std::string certificateFile, keyFile;
    };
    explicit Server(const Settings& settings);
    ~Server();
    int Port() const;

    /// Runs a function that can access the world. The server does nothing else meanwhile.
    void Do(const std::function<void(World&)>& work);

    /// For tests: stops the world's clock at that time. AdvanceTo moves it, and runs the timers that are due by then.
    void Hold(long long utcMilliseconds);
    void AdvanceTo(long long utcMilliseconds);
    /// For tests: while the lock is held, the server does only what the holder calls with Do.
    [[nodiscard]] std::unique_lock<std::recursive_mutex> StandStill();

private:
    class Loop;
    std::unique_ptr<Loop> loop;
};

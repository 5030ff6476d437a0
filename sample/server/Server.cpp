#include "sample/server/Server.h"

#include "engine/Log.h"
#include "engine/net/Wake.h"
#include "sample/files/Listener.h"
#include "sample/server/User.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <poll.h>
#include <thread>

class Server::Loop {
public:
    explicit Loop(const Settings& settings)
        : context(TlsSocket::ServerContext(settings.certificateFile, settings.keyFile)), listener(settings.port) {
        world.nextServer.port = listener.Port();
        thread = std::thread([this] { Run(); });
    }
    ~Loop() {
        ending = true;
        wake.Set();
        thread.join();
    }

    void Do(const std::function<void(World&)>& work) {
        std::lock_guard working(turn);
        // When this returns, all messages were handled and players who disconnected have left, even on a busy machine.
        const bool changed = Converse();
        const size_t users = world.users.size();
        work(world);
        // Tests call this after every frame, so the server's thread is woken up only if it has something to do: new or
        // closed connections, or users with data to send.
        const auto isWaiting = [](const User& user) { return user.leaving || !user.sending.empty(); };
        if (!world.heldAt || changed || world.users.size() != users || std::ranges::any_of(world.users, isWaiting))
            wake.Set();
    }

    const Listener& Door() const { return listener; }
    std::recursive_mutex turn; // held by whichever thread handles the connections and the world

private:
    /// Handles all connections. Returns whether the list of users has changed.
    bool Converse() {
        bool changed = false;
        for (int socket; (socket = listener.Accept()) >= 0; changed = true)
            world.users.emplace_back(world, context, socket);
        changed |= world.users.remove_if([this](User& user) { return !Lives(user, [&] { Hear(user); }); }) > 0;
        // Users who leave may cause messages to others that were already handled.
        while (world.users.remove_if([this](User& user) { return !Lives(user, [&] { Say(user); }); })) changed = true;
        return changed;
    }
    void Run() {
        std::vector<pollfd> awaited;
        while (!ending) {
            std::unique_lock working(turn);
            world.RunTimers(world.Now());
            Converse();

            awaited = {{wake.File(), POLLIN, 0}, {listener.File(), POLLIN, 0}};
            for (const User& user : world.users) awaited.push_back(user.socket->Awaited());
            const int patience = UntilNextTimer();
            working.unlock();
            poll(awaited.data(), awaited.size(), patience);
            wake.Clear();
        }
    }
    int UntilNextTimer() const {
        if (world.heldAt || world.timers.empty()) return -1;
        return static_cast<int>(std::clamp(world.timers.begin()->first - world.Now(), 0LL, 60'000LL));
    }

    template <class F>
    bool Lives(User& user, F turn) {
        try {
            turn();
            return true;
        } catch (const ConnectionLost&) {
        } catch (...) {
            PlatformLog::Warning("Server: a connection was closed: " + PlatformLog::CurrentExceptionText());
        }
        user.Leave();
        return false;
    }
    void Hear(User& user) {
        while (user.socket->Receive(user.reader.arrived)) {
            if (user.leaving) user.reader.arrived.clear();
            while (auto message = user.reader.Next()) user.Hear(*message);
        }
    }
    static constexpr size_t MostKept = 8 << 20; // bytes waiting for a slow client
    void Say(User& user) {
        const bool waited = !user.sending.empty();
        user.socket->Send(user.sending);
        if (user.sending.size() > MostKept) throw ConnectionLost("The client reads nothing");
        if (user.leaving && waited && user.sending.empty()) user.socket->Finish();
    }

    World world;
    TlsSocket::Context context;
    Listener listener;
    Wake wake;
    std::atomic<bool> ending = false;
    std::thread thread; // the last member, because the thread uses all the others
};

Server::Server(const Settings& settings) : loop(std::make_unique<Loop>(settings)) {}
Server::~Server() = default;
int Server::Port() const { return loop->Door().Port(); }
void Server::Do(const std::function<void(World&)>& work) { loop->Do(work); }

void Server::Hold(long long utcMilliseconds) {
    Do([=](World& world) { world.heldAt = utcMilliseconds; });
}
std::unique_lock<std::recursive_mutex> Server::StandStill() { return std::unique_lock(loop->turn); }
void Server::AdvanceTo(long long utcMilliseconds) {
    Do([=](World& world) { world.RunTimers(utcMilliseconds); });
}

#pragma once
#include "engine/Numbers.h"
#include "engine/Workers.h"
#include "tests/support/OnlineTest.h"

/// An online world in which a seed gives the same run each time, however busy the machine is: the client and the server
/// take turns, and each has done all that it can before the other's begins.
template <class World>
class InTurns : public World {
protected:
    using typename World::Start;
    explicit InTurns(uint64_t seed, const Start& start = {}) : World(Prepared(seed, start)) {}

    void Frame(double seconds = 0) override {
        if (seconds > 0) {
            Clock::Advance(seconds);
            this->server.AdvanceTo(Clock::UtcMilliseconds());
        }
        Rest();
        {
            const auto still = this->server.StandStill();
            this->engine.Frame();
        }
        Rest();
    }

    /// Both sides have heard all that the other said, and know of each connection that began or ended.
    void Rest() {
        const auto step = [this] { this->Net().socketInfoDatas.UpdateFunction(); };
        EXPECT_TRUE(Await(step, [this] { return IsAtRest(); })) << "client and server don't come to rest";
    }

    size_t bots = 0; // connected to the server beside the client

private:
    static const Start& Prepared(uint64_t seed, const Start& start) {
        Random::SetSeed(seed);
        Workers::StayOnMainThread();
        return start;
    }

    bool IsAtRest() {
        std::vector<Ref<ServerClient>> clients;
        for (const eSocketType type : {eSocketType::AUTH, eSocketType::GAME}) {
            const auto socket = this->Net().socketInfoDatas.Find(type);
            if (socket && socket->serverClient.IsUnderWay()) return false;
            if (socket && socket->isConnected()) clients.push_back(&socket->serverClient);
        }
        bool rests = false;
        this->server.Do([&](::World& world) {
            rests = world.users.size() == clients.size() + bots;
            for (const ::User& user : world.users)
                for (const auto& client : clients)
                    if (user.token == client->SessionToken())
                        rests &=
                            user.commandsHeard == client->commandsSent && user.commandsSent == client->commandsHeard;
        });
        return rests;
    }
};

#include "sample/server/World.h"

#include "engine/Clock.h"
#include "engine/Crypto.h"
#include "engine/Log.h"
#include "sample/server/User.h"

#include <cmath>

World::World() : answers(CommandAnswer::All()) {}
World::~World() = default;

Account& World::PlayersAccount(const std::string& id) {
    const auto known = accounts.find(id);
    return known != accounts.end() ? known->second
                                   : accounts[id] = Account{id, Crypto::ToHex(Crypto::RandomBytes(8))};
}
Account& World::OwnAccount(const std::string& id) { return accounts.try_emplace(id, Account{id}).first->second; }

long long World::Now() const { return heldAt ? *heldAt : Clock::SteadyUtcMilliseconds() + ahead; }

static long long Milliseconds(double seconds) { return std::max(1LL, std::llround(seconds * 1000)); }

void World::After(double seconds, Life owner, std::function<void()> function) {
    timers.emplace(Now() + Milliseconds(seconds), Timer{owner, std::move(function), 0});
}

void World::Every(double seconds, Life owner, std::function<void()> function) {
    timers.emplace(Now() + Milliseconds(seconds), Timer{owner, std::move(function), Milliseconds(seconds)});
}

void World::RunTimers(long long until) {
    while (!timers.empty() && timers.begin()->first <= until) {
        auto due = timers.extract(timers.begin());
        const Timer& timer = due.mapped();
        if (timer.owner.Ended()) continue;
        // each timer sees the time at which it was due, even if a test advances the clock by days
        if (heldAt) heldAt = due.key();
        try {
            timer.function();
        } catch (...) {
            PlatformLog::CurrentException("Server: a timer");
        }
        if (!timer.period) continue;
        due.key() = Now() + timer.period;
        timers.insert(std::move(due));
    }
    if (heldAt) heldAt = until;
}

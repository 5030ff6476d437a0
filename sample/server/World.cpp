#include "sample/server/World.h"

#include "engine/Crypto.h"
#include "engine/Log.h"
#include "sample/server/User.h"

#include <chrono>
#include <cmath>
#include <ctime>

World::World() : answers(CommandAnswer::All()) {}
World::~World() = default;

Account& World::PlayersAccount(const std::string& id) {
    const auto known = accounts.find(id);
    return known != accounts.end() ? known->second
                                   : accounts[id] = Account{id, Crypto::ToHex(Crypto::RandomBytes(8))};
}
Account& World::OwnAccount(const std::string& id) { return accounts.try_emplace(id, Account{id}).first->second; }

/// What the system's clock showed at first, and the time that has passed since, also in the machine's sleep: if somebody
/// sets it back meanwhile, no timer waits for as long.
static long long SystemTime() {
    using namespace std::chrono;
    const auto uptime = [] {
        std::timespec time{};
        clock_gettime(CLOCK_BOOTTIME, &time);
        return time.tv_sec * 1000LL + time.tv_nsec / 1'000'000;
    };
    static const long long atBoot =
        duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() - uptime();
    return atBoot + uptime();
}

long long World::Now() const { return heldAt.value_or(SystemTime() + ahead); }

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
        if (heldAt) heldAt = due.key(); // each sees its own moment, however far a test jumps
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

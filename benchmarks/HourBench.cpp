// After an hour of auto play, with pets and a chatting party, no more memory and objects may be in use than after ten
// minutes.
#include "benchmarks/Leftovers.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "tests/features/social/PartyTest.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

namespace {

/// Includes the sample server's memory, as it runs in this process.
double HeapMegabytes() {
    const auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

class Session : public PartyTest {
public:
    using FieldTest::Join;

    /// Starts auto play with three pets, in a party with Isa.
    void JoinHunt() {
        Join({.level = 30, .map = Meadow, .items = {{3001, 99}}, .more = [](::User& user, OwnedCharacter& own) {
                  for (uint8_t place = 1; place <= 3; place++) {
                      OwnedPet& pet = Belongings::Of(user).GivePet(user.world, 9001 + place * 10);
                      pet.cid = own.cid;
                      pet.position = place;
                  }
              }});
        JoinPartyOf(Isa(Meadow));
        Tap("CloseButton");
        Tap("autoButton");
    }
    void Hunt(int seconds) {
        for (int second = 0; second < seconds; second++) {
            for (int i = 0; i < 10; i++) Step(0.1);
            hunted++;
            Talk();
        }
    }

    struct Least {
        double megabytes = INFINITY;
        Leftovers counts = Leftovers::Now();
    };
    /// Returns the lowest counts within a minute, which leave out short-lived objects such as hits and drops.
    Least HuntAMinute() {
        Least least;
        for (int second = 0; second < 60; second++) {
            Hunt(1);
            least.megabytes = std::min(least.megabytes, HeapMegabytes());
            least.counts.TakeLeast(Leftovers::Now());
        }
        return least;
    }
    static int Kills() {
        const auto monsters = MonsterSpawnManager::Instance();
        return monsters->GetMonsterKillCount(5001) + monsters->GetMonsterKillCount(5002);
    }

private:
    /// Called every second, so that the chat's lists are full before the first measurement.
    void Talk() {
        const auto command = hunted % 2 ? Protocol::REQUEST_PARTY_CHATTING : Protocol::REQUEST_CHANNEL_CHAT_MSG;
        Isa().Send(command, Keys({{"1", "Slime number " + std::to_string(hunted)}}));
        Isa().Settle();
        Isa().heard.clear();
    }
    void TestBody() override {}
    int hunted = 0; // seconds
};

void AnHourOfAutoPlay(benchmark::State& state) {
    // The meadow is never the same twice, and pools grow until the busiest moment.
    constexpr double megabytesSlack = 0.5;
    constexpr Leftovers::Counts slack{50, 5, 5, 50};
    for (auto _ : state) {
        Session session;
        session.JoinHunt();
        session.Hunt(9 * 60);
        const auto early = session.HuntAMinute();
        session.Hunt(49 * 60);
        const int kills = Session::Kills();
        const auto late = session.HuntAMinute();

        state.counters["kills"] = Session::Kills();
        state.counters["MB at 10"] = early.megabytes;
        state.counters["MB at 60"] = late.megabytes;
        for (size_t i = 0; i < slack.size(); i++) {
            state.counters[Leftovers::names[i] + std::string(" at 10")] = early.counts.counts[i];
            state.counters[Leftovers::names[i] + std::string(" at 60")] = late.counts.counts[i];
        }
        std::string faults = late.counts.GrownSince(early.counts, slack);
        if (Session::Kills() == kills) faults += "the hunt has ended; ";
        if (late.megabytes > early.megabytes + megabytesSlack)
            faults += Format("MB grow from {0} to {1}; ", early.megabytes, late.megabytes);
        if (!faults.empty()) state.SkipWithError(faults.c_str());
    }
}
BENCHMARK(AnHourOfAutoPlay)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace

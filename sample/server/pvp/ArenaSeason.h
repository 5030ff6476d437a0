#pragma once
#include "features/pvp/arena/PVPSeasonData.h"
#include "sample/server/field/Room.h"

/// The arena's season, the same for everyone. The type of fight changes after each match.
struct ArenaSeason {
    static constexpr int Map = 105, MapWithMonsters = 106, HpRate = 3000, TeamKillPoint = 5, PotionLimit = 3,
                         DailyHonour = 100;
    static constexpr long long RevivalTime = 10'000; // milliseconds until a free revival
    static ArenaSeason& Of(World& world);            // the current one; the next one starts after the time for rewards

    long long startsAt = 0, endsAt = 0, rewardEndsAt = 0;
    bool isSettled = false; // ended, and rewards can be claimed
    BrawlType next = BrawlType::TeamPVE; // starts with the type that is the most fun
    long long matchLength = 120'000; // milliseconds
    static int MapOf(BrawlType type) { return type == BrawlType::TeamPVE ? MapWithMonsters : Map; }
    bool IsRunning(long long now) const { return startsAt < now && now < endsAt; }
    void Turn() { next = BrawlType{static_cast<int>(next) % 3 + 1}; }
};

/// The type of fight that was last sent to this client with the season's data. The client still expects this one.
struct ToldOfArena {
    std::optional<BrawlType> type;
};

/// A character's results in the season: `character.Of<ArenaRecord>()`.
struct ArenaRecord {
    int rankPoint = 0, matches = 0, wins = 0, defeats = 0, draws = 0, streak = 0;
    bool hasReward = false;

    int MayEarn(int honour, long long now) const; // how much of this honour the daily limit still allows
    // adds the honour up to the daily limit, and returns how much that was
    int Earn(int honour, long long now);
    int HonourToday(long long now) const { return day == DayOf(now) ? honourToday : 0; }

    static long long DayOf(long long now);
    long long day = 0;
    int honourToday = 0;
};

#pragma once
#include "features/pvp/arena/PVPSeasonData.h"
#include "sample/server/field/Room.h"

/// The arena's season, the same for all. Its kind of fight changes from match to match.
struct ArenaSeason {
    static constexpr int Map = 105, MapWithMonsters = 106, HpRate = 3000, TeamKillPoint = 5, PotionLimit = 3,
                         DailyHonour = 100;
    static constexpr long long RevivalTime = 10'000; // milliseconds until one revives for free
    static ArenaSeason& Of(World& world);            // as it is now: the next one follows the rewards

    long long startsAt = 0, endsAt = 0, rewardEndsAt = 0;
    bool isSettled = false; // it has ended, and who has points may fetch the rewards
    BrawlType next = BrawlType::TeamPVE; // the merriest first
    long long matchLength = 120'000; // milliseconds
    static int MapOf(BrawlType type) { return type == BrawlType::TeamPVE ? MapWithMonsters : Map; }
    bool IsRunning(long long now) const { return startsAt < now && now < endsAt; }
    void Turn() { next = BrawlType{static_cast<int>(next) % 3 + 1}; }
};

/// The kind of fight that this client expects: it learns of it from the season alone.
struct ToldOfArena {
    std::optional<BrawlType> type;
};

/// What a character has reached in the season: `character.Of<ArenaRecord>()`.
struct ArenaRecord {
    int rankPoint = 0, matches = 0, wins = 0, defeats = 0, draws = 0, streak = 0;
    bool hasReward = false;

    int MayEarn(int honour, long long now) const; // as much of it as the day still allows
    int Earn(int honour, long long now);          // that
    int HonourToday(long long now) const { return day == DayOf(now) ? honourToday : 0; }

    static long long DayOf(long long now);
    long long day = 0;
    int honourToday = 0;
};

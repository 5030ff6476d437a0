#pragma once
#include "features/pvp/arena/PVPSeasonData.h"

/// A player's score in a match. Client and server use the same rules.
struct ArenaScore {
    static constexpr int High = 100;   // melee scores of at least this value are highlighted
    int score = 0, multiKillCount = 0; // multiKillCount: length of the current streak

    static ArenaScore AtStart(BrawlType type) { return {type == BrawlType::MeleePVP ? 10 : 0}; }

    /// In a melee, the killer gets half of the victim's points, but the victim keeps at least 10. In a team match, each
    /// kill has a fixed value, and dying doesn't end a streak.
    void Kill(ArenaScore& victim, BrawlType type, int teamKillPoint) {
        if (type != BrawlType::MeleePVP) return KillMonster(teamKillPoint);
        const int stolen = static_cast<int>(static_cast<float>(victim.score) * 0.5f);
        score += stolen;
        multiKillCount++;
        victim.score = std::max(10, victim.score - stolen);
        victim.multiKillCount = 0;
    }
    void KillMonster(int teamKillPoint) {
        score += teamKillPoint;
        multiKillCount++;
    }
};

#pragma once
#include "features/pvp/arena/PVPSeasonData.h"

/// What one player has won in a match. The server counts by the same rules.
struct ArenaScore {
    static constexpr int High = 100;   // in a melee: it stands out
    int score = 0, multiKillCount = 0; // the second: kills in a row

    static ArenaScore AtStart(BrawlType type) { return {type == BrawlType::MeleePVP ? 10 : 0}; }

    /// In a melee half of the victim's points go to the killer, though the victim keeps 10. In a team the kill has a
    /// fixed worth, and a death ends no streak.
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

#pragma once
#include "engine/Pending.h"
#include "ground/core/scenes/GameScene_Base.h"

/// The arena.
class GameScene_MultiBrawl : public GameScene_Base {
public:
    struct SeasonInfo {
        int64_t revivalTime = 10'000; // milliseconds until one revives for free
    };
    static SeasonInfo PVPSeasonInfo() { return PENDING("the arena's seasons", SeasonInfo{}); }
    int GetPotionLimit() override { return PENDING("the season's limit on potions", GameScene_Base::GetPotionLimit()); }
    bool AllowPotionRecharge() override { return false; }
    void ExitPVP() { PENDING("leaving the arena"); }
    void UserUserKill(int killerID, int victimID) { PENDING("scores in the arena"); }
    void UserMonsterKill(int killerID, const std::string& monsterName) { PENDING("scores in the arena"); }
    static int HPRate() { return PENDING("the arena", 1000); } // thousandths
};

/*
 * Declares the arena scene, with separate calls for kills between users and kills by monsters.
 */
#pragma once
#include "core/scenes/GameScene_Base.h"
#include "engine/Pending.h"

/// The arena.
class GameScene_MultiBrawl : public GameScene_Base {
public:
    void ExitPVP() { PENDING("leaving the arena"); }
    void UserUserKill(int killerID, int victimID) { PENDING("scores in the arena"); }
    void UserMonsterKill(int killerID, const std::string& monsterName) { PENDING("scores in the arena"); }
    // A rate of 1000 is the whole and 250 would be a quarter. Static, so no scene is needed.
    static int HPRate() { return PENDING("the arena", 1000); } // thousandths
};

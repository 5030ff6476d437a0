#pragma once
#include "core/scenes/GameScene_Base.h"
#include "engine/Pending.h"

/// The arena.
class GameScene_MultiBrawl : public GameScene_Base {
public:
    void ExitPVP() { PENDING("leaving the arena"); }
    static int HPRate() { return PENDING("the arena", 1000); } // thousandths
};

#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/scenes/GameScene_Base.h"

/// A dungeon that the client plays out by itself.
class GameScene_PlayLocal : public GameScene_Base {
public:
    int GetPotionLimit() override { return PENDING("a stage's limit on potions", GameScene_Base::GetPotionLimit()); }
    bool AllowPotionRecharge() override { return false; }
    bool waitingStart = false, isDungeonFinished = false;
    Signal<int> onElapsedTimeChanged; // the whole seconds of play so far
    void ExitScene() { PENDING("leaving a local dungeon"); }
};

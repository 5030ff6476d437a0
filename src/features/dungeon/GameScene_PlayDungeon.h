#pragma once
#include "engine/Pending.h"
#include "ground/core/scenes/GameScene_Base.h"

/// A party's dungeon.
class GameScene_PlayDungeon : public GameScene_Base {
public:
    int GetPotionLimit() override { return PENDING("a dungeon's limit on potions", GameScene_Base::GetPotionLimit()); }
    bool AllowPotionRecharge() override { return false; }
    bool IsCropDungeon() const { return PENDING("crop dungeons", false); }
    static void OnBossFinaleEnd() { PENDING("a dungeon's result"); } // it may be shown now
    void Request_MoveToNextStage() { PENDING("the next stage of a dungeon"); }
    void ExitPlayingMapEvent() { PENDING("leaving a dungeon during a map event"); }
};

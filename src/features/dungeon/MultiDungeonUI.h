#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "features/pvp/UsablePotionCountUI.h"

/// What lies over a dungeon.
class MultiDungeonUI : public Component {
public:
    UsablePotionCountUI UsablePotionCount;
    bool AvailableMoveNext() const { return PENDING("the display in dungeons", false); }
    void AutoMove() { PENDING("the display in dungeons"); } // on to the next stage
    void OnStartLocalGame(int type) { PENDING("the display in dungeons"); }
};

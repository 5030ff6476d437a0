/*
 * Holds the potion count by value, so that it lives exactly as long as the component itself.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "hud/UsablePotionCountUI.h"

/// What lies over a dungeon.
class MultiDungeonUI : public Component {
public:
    UsablePotionCountUI UsablePotionCount;
    void OnStartLocalGame(int type) { PENDING("the display in dungeons"); }
};

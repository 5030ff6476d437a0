#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// What lies over a dungeon.
class MultiDungeonUI : public Component {
public:
    void OnStartLocalGame(int type) { PENDING("the display in dungeons"); }
};

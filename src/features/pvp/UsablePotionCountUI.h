#pragma once
#include "engine/Pending.h"

/// Tells how many potions a dungeon or the arena still allows.
struct UsablePotionCountUI {
    void Init(int left, int total) { PENDING("the count of usable potions"); }
    void Refresh(int left, int total) { PENDING("the count of usable potions"); }
    void Hide() { PENDING("the count of usable potions"); }
};

#pragma once
#include "engine/Pending.h"

/// What the quest window is opened with.
struct Game_Popup_Quest {
    static void Open(int isDaily) {
        PENDING("the quest window");
    }
};

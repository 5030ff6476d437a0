#pragma once
#include "engine/Pending.h"

/// What the pets' window is opened with.
struct Window_Pet_Inventory {
    static void Open(int stateToShowFirst) {
        PENDING("the pets' window");
    }
};

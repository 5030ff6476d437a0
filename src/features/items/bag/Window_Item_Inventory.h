#pragma once
#include "engine/Pending.h"

/// What the bag is opened with.
struct Window_Item_Inventory {
    static void Open(bool useCameraEffect, int stateToShowFirst, bool showInventoryExtensionTuto = false) {
        PENDING("the bag");
    }
};

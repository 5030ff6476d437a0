#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIControl;

/// What the pets' window is opened with. Making one takes back the badge of its button.
struct Window_Pet_Inventory : ScreenRequest {
    explicit Window_Pet_Inventory(int stateToShowFirst);
    int stateToShowFirst; // 0: the inventory; 1 to 4: growing

    static Ref<OrvaneUIControl> Open(int stateToShowFirst);
};

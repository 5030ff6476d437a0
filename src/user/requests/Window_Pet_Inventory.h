#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIControl;

/// Opens the pet window. The constructor turns off the badge of its button.
struct Window_Pet_Inventory : ScreenRequest {
    explicit Window_Pet_Inventory(int stateToShowFirst);
    int stateToShowFirst; // 0: the inventory; 1 to 4: pages for growth

    static Ref<OrvaneUIControl> Open(int stateToShowFirst);
};

#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIControl;

/// What the bag is opened with. Making one takes back the badge of its button.
struct Window_Item_Inventory : ScreenRequest {
    Window_Item_Inventory(bool useCameraEffect, int stateToShowFirst);
    bool useCameraEffect;                    // a close-up on the character first
    int stateToShowFirst;                    // its page (E_ITEM_UI_STATE)
    bool showInventoryExtensionTuto = false; // and tells how it grows

    static Ref<OrvaneUIControl> Open(bool useCameraEffect, int stateToShowFirst,
                                     bool showInventoryExtensionTuto = false);
};

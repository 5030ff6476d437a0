#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIControl;

/// Opens the bag. The constructor turns off the badge of its button.
struct Window_Item_Inventory : ScreenRequest {
    Window_Item_Inventory(bool useCameraEffect, int stateToShowFirst);
    bool useCameraEffect;                    // first zooms in on the character
    int stateToShowFirst;                    // the first page (E_ITEM_UI_STATE)
    bool showInventoryExtensionTuto = false; // explains how to extend the bag

    static Ref<OrvaneUIControl> Open(bool useCameraEffect, int stateToShowFirst,
                                     bool showInventoryExtensionTuto = false);
};

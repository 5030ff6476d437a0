#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIControl;

/// Opens the character sheet.
struct Window_Character_Info : ScreenRequest {
    Window_Character_Info(int tabIdx, bool useCameraEffect);
    int tabIdx;           // a CharacterUIState
    bool useCameraEffect; // first zooms in on the character

    static Ref<OrvaneUIControl> Open(int tabIdx, bool useCameraEffect);
};

#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIControl;

/// What the character sheet is opened with.
struct Window_Character_Info : ScreenRequest {
    Window_Character_Info(int tabIdx, bool useCameraEffect);
    int tabIdx;           // a CharacterUIState
    bool useCameraEffect; // a close-up on the character first

    static Ref<OrvaneUIControl> Open(int tabIdx, bool useCameraEffect);
};

#pragma once
#include "engine/Pending.h"

/// What the character sheet is opened with.
struct Window_Character_Info {
    static void Open(int tabIdx, bool useCameraEffect) { PENDING("the character sheet"); }
};

/// Its first tab.
class CharacterInfo_InfoUIView {
public:
    static void StartInducingJobLevelUp() { PENDING("the character sheet"); }
};

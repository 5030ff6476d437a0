#pragma once
#include "engine/Pending.h"

/// What the window of social motions is opened with.
struct Game_Popup_SocialMotion {
    static void Open() { PENDING("the window of social motions"); }
};

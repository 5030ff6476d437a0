#pragma once
#include "engine/Pending.h"

/// The panel with an item's details, which all windows share.
class CommonDetail {
public:
    static bool IsShowing() { return PENDING("the item detail panel", false); }
};

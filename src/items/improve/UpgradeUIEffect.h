#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The show of an upgrade.
class UpgradeUIEffect : public Component {
public:
    static bool IsUIShowing() { return PENDING("the show of an upgrade", false); }
};

#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The button that drinks an HP potion.
class PotionButtonUI : public Component {
public:
    void RefreshPotionButtonMask() { PENDING("the potion button"); }
};

#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "features/pvp/UsablePotionCountUI.h"

/// What lies over a fight between players.
class PVPFieldUI : public Component {
public:
    UsablePotionCountUI UsablePotionCount;
    void SetActive(bool on) { PENDING("the display of fights between players"); }
};

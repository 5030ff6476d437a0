#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// What lies over a fight between players.
class PVPFieldUI : public Component {
public:
    void SetActive(bool on) { PENDING("the display of fights between players"); }
};

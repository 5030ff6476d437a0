#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// Leads back into a wedding that is still going on.
class WeddingReenterButton : public Component {
public:
    void Init() { PENDING("the wedding hall"); }
};

#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// Finds players nearby.
class NearbyMsgManager : public SingletonGameObject<NearbyMsgManager> {
public:
    void RefreshUpdateKeys() { PENDING("players nearby"); }
};

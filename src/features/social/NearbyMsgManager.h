#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

/// Finds players nearby.
class NearbyMsgManager : public SingletonGameObject<NearbyMsgManager> {
public:
    Signal<bool> g_OnChangeUsingNearby;
    void RefreshUpdateKeys() { PENDING("players nearby"); }
};

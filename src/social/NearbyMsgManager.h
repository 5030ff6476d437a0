/*
 * A singleton that pairs a signal carrying a bool with a call to refresh update keys.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

/// Finds players nearby.
class NearbyMsgManager : public SingletonGameObject<NearbyMsgManager> {
public:
    Signal<bool> g_OnChangeUsingNearby;
    void RefreshUpdateKeys() { PENDING("players nearby"); }
};

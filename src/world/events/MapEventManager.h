#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

/// What stands on the current map for the player to meet.
class MapEventManager : public SingletonGameObject<MapEventManager> {
public:
    void ClearAll() { PENDING("map events"); }
    Signal<> OnMapEventInitialized;
};

#pragma once
#include "core/Singleton.h"
#include "data/tables/maps/MapEventTypes.h"
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

/// What stands on the current map for the player to meet.
class MapEventManager : public SingletonGameObject<MapEventManager> {
public:
    void ClearAll() { PENDING("map events"); }
    Signal<> OnMapEventInitialized;
    void ProcessMapEventDic(Rect area) { PENDING("map events"); }
    const struct MAPEVENT* GetCurrMapEvent(eMAPEVENTType type) const { return PENDING("map events", nullptr); }
};

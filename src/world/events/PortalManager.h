#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The portals of the current map.
class PortalManager : public SingletonGameObject<PortalManager> {
public:
    void Refresh() { PENDING("portals"); }
};

#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The NPCs of the current map.
class NPCManager : public SingletonGameObject<NPCManager> {
public:
    Ref<Component> GetNpcControl(int npcNo) { return PENDING("NPCs on the map", nullptr); }
};

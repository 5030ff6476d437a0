#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Suggests the party dungeon that a quest leads into.
class DungeonRecommendationUI : public OrvaneUIPopup {
public:
    void SetDungeonData(const struct MAPDATA* map) { PENDING("suggested dungeons"); }
    void OnStart() override;
};

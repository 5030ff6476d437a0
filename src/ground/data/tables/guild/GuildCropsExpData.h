#pragma once
#include "ground/data/db/Record.h"

/// A growth level of a guild crop.
struct GuildCropsExpData {
    int CropsID, CorpsLevel;
    int NeedExp;   // experience at which the level begins
    int DungeonID; // dungeon in which the crop is harvested
    int CropSpriteID;
    ALL_COLUMNS(CropsID, CorpsLevel, NeedExp, DungeonID, CropSpriteID)
};

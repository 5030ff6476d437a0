#pragma once
#include "ground/data/db/Record.h"

/// A growth level of a guild crop.
struct GuildCropsExpData {
    int CropsID, CorpsLevel;
    int NeedExp;   // where the level begins
    int DungeonID; // entered to harvest it
    int CropSpriteID;
    ALL_COLUMNS(CropsID, CorpsLevel, NeedExp, DungeonID, CropSpriteID)
};

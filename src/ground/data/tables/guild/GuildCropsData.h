#pragma once
#include "ground/data/db/Record.h"

/// A crop that a guild grows; its seed item names it by its minimum value.
struct GuildCropsData {
    int CropID;
    int64_t CompleteTime, MinCompleteTime; // minutes; the second is the shortest that accelerators can reach
    int DungeonOpenDay, NameID, DescID;
    NAMED_COLUMNS("id, complete_time, min_complete_time, dungeon_open_day, name_id, desc_id", CropID, CompleteTime,
                  MinCompleteTime, DungeonOpenDay, NameID, DescID)
};

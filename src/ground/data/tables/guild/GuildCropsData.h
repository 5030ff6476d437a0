#pragma once
#include "ground/data/db/Record.h"

/// A crop that a guild can grow. The seed item for it has the CropID as its m_nMinValue.
struct GuildCropsData {
    int CropID;
    int64_t CompleteTime, MinCompleteTime; // in minutes; the second is the shortest time possible with accelerators
    int DungeonOpenDay, NameID, DescID;
    NAMED_COLUMNS("id, complete_time, min_complete_time, dungeon_open_day, name_id, desc_id", CropID, CompleteTime,
                  MinCompleteTime, DungeonOpenDay, NameID, DescID)
};

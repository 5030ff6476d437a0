#pragma once
#include "ground/data/db/Record.h"

/// The destination of a portal. The portal's map event has this `No` as its EventTypeID.
struct EVENTPORTAL {
    int No;
    int StageID, MapGroupID;
    int MapID; // which of the linked maps
    int PosX, PosY;
    ALL_COLUMNS(No, StageID, MapGroupID, MapID, PosX, PosY)

    int MapIndex() const { return StageID * 100 + MapGroupID; }
};

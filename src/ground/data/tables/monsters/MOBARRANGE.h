#pragma once
#include "ground/data/db/Record.h"

/// An area of a map where monsters of one kind live, and how many.
struct MOBARRANGE {
    int No, No1;
    int StageID, MapGroupID;
    int MapID;                                    // which of the linked maps
    int RectLeft, RectTop, RectRight, RectBottom; // edges of the area in pixels
    int MobID, Count;
    int RespawnTime;
    int RespawnTime2; // not 0: the server spawns the monsters
    int BombDropDefault, BombMinDrops, BombRanDrops, BombDropX1, BombDropY1, BombDropX2, BombDropY2;
    int DynamicType; // the layer of ground on which the monsters are
    ALL_COLUMNS(No, No1, StageID, MapGroupID, MapID, RectLeft, RectTop, RectRight, RectBottom, MobID, Count,
                RespawnTime, RespawnTime2, BombDropDefault, BombMinDrops, BombRanDrops, BombDropX1, BombDropY1,
                BombDropX2, BombDropY2, DynamicType)

    int MapIndex() const { return StageID * 100 + MapGroupID; }
    std::string ToString() const { return "No[" + std::to_string(No) + "],"; }
};

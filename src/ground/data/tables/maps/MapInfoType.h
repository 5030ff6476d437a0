/*
 * Kinds of maps, with the numbers that MapInfoData::type holds.
 */
#pragma once
#include "ground/core/NamedEnum.h"

NAMED_ENUM(MapInfoType, int,
    NONE = -1, FIELD = 0, SAFETY_ZONE = 1, DUNGEON = 2, GUILD = 3, Single = 4, GINDUN = 5, HOUSE = 6, PVP = 7,
    LOCAL = 8, WEDDING = 9,
)

#pragma once
#include "ground/core/NamedEnum.h"

/// The jobs that a map event requires, as bits.
NAMED_ENUM(eMapEventReqCharClass, int,
    ALL = 0,
    WARRIOR = 1,
    KNIGHT = 2,
    WIZARD = 4,
    EXPLORER = 8,
    FIRST_ALLCLASS = 15,
)

/// When a map event's requirements are checked, as bits.
NAMED_ENUM(eMapEventRequireWhen, int,
    NONE = 0,
    MAPENTER = 1,
    MAPLEAVE = 2,
    CHANGE = 4,
    DUNGEON_START = 8,
    DUNGEON_CLEAR = 16,
    MAPENTER_MAPLEAVE = 3,
    MAPENTER_CHANGE = 5,
    MAPLEAVE_CHANGE = 6,
    MAPENTER_MAPLEAVE_CHANGE = 7,
    ALL = 255,
)

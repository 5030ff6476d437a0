#pragma once
#include "ground/core/FromAbove.h"

/// How far the next map is, by which the connection goes.
enum class MapState : int {
    Stands,   // and is played on
    Awaited,  // the server has the hero there already
    Building, // the stage is half made: nothing may interrupt it
    Starting, // it stands; what came meanwhile is handled before play begins
};
inline constinit FromAbove<MapState()> CurrentMapState;

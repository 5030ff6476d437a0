#pragma once
#include "ground/core/Hook.h"

/// The state of the next map, which decides what the connection does with replies and restarts.
enum class MapState : int {
    Stands,   // ready, and the player is on it
    Awaited,  // the server has moved the hero there already
    Building, // the stage is being built: nothing may interrupt that
    Starting, // built; messages that came meanwhile are handled before play begins
};
inline constinit Hook<MapState()> CurrentMapState;

#pragma once
#include "ground/core/Hook.h"

/// The state of the next map, which decides what the connection does with replies and restarts.
enum class MapState : int {
    Stands,   // loaded, and the player is on it
    Awaited,  // not loaded yet, but the server has already moved the hero there
    Building, // being built: nothing may interrupt that
    Starting, // built; messages that came meanwhile are handled before play begins
};
inline constinit Hook<MapState()> CurrentMapState;

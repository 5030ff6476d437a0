#pragma once
#include "ground/core/FromGame.h"

/// Whether the map has loaded, and what the server said meanwhile is still to be handled.
inline constinit FromGame<bool()> IsMapStarting;

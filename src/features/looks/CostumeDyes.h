#pragma once
#include "engine/Vector.h"

#include <cstdint>

/// The colour that represents a dye in windows; white for no dye.
Color SwatchOf(int16_t dye);

#pragma once
#include "engine/Vector.h"

#include <cstdint>

/// The colour that stands for a dye in windows; white for none.
Color SwatchOf(int16_t dye);

/*
 * Translates layer names to numbers and back through one table, in which a name's position is its
 * layer number.
 */
#include "engine/Layers.h"

#include "engine/Log.h"

#include <algorithm>
#include <iterator>

namespace Layers {

// Inserting or reordering names renumbers the layers after them and so changes what existing masks
// mean: "UI" is layer 1, mask bit 2.
static constexpr std::string_view names[] = {
    // at most 32, as each is a bit of a mask
    "Default",     "UI",          "3DObjects",     "MAP_BACKGROUND_0", "MAP_BACK_TILE_0", "MAP_BACK_TILE_1",
    "MAP_OBJECT0", "MAP_OBJECT1", "OTHER_PLAYERS", "USER_PLAYERS",     "MAP_FORE_TILE_0", "MAP_FOREGROUND_0",
    "NOT_IN_CLOSE_UPS",
};

int ByName(std::string_view name) {
    const auto found = std::find(std::begin(names), std::end(names), name);
    if (found != std::end(names)) return static_cast<int>(found - std::begin(names));
    PlatformLog::Error("no layer is named " + std::string(name));
    return -1;
}

std::string_view NameOf(int layer) { return layer >= 0 && layer < std::ssize(names) ? names[layer] : ""; }

} // namespace Layers

/*
 * Builds the layer table, turning each row's name into text with #name.
 */
#include "ground/data/tables/constants/GameLayers.h"

#define ROW(name, key, description, group, depth) {{key, description}, #name, eGameLayerGroups::group, depth},
DEFINE_ENUM_WITH(Constants::GameLayers, GAME_LAYERS, ROW)
#undef ROW

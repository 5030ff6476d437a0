#pragma once
#include "features/housing/scene/GameScene_House.h"

/// Colours cells while the player places something: free cells, cells that the thing would stand on, and blocked cells.
namespace EditingModeGridShower {

/// Whether a layer is visible; hidden layers are ignored. If empty, all layers are visible.
using IsShown = std::function<bool(HousingLayerType)>;
void UpdateGrid(GameScene_House& house, const FObject& node, const IsShown& isShown = {});

/// The layer on which `node` would be placed at its current position; None if it doesn't fit.
HousingLayerType ChooseLayer(const PlacingPhysics2D& node, const IsShown& isShown = {});

} // namespace EditingModeGridShower

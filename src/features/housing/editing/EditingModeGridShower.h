#pragma once
#include "features/housing/scene/GameScene_House.h"

/// The cells that matter while something is being placed, in three colours: free ones, those that it would rest on, and
/// those where it can't.
namespace EditingModeGridShower {

/// Which layers show; hidden ones take no part. All of them if it is left out.
using IsShown = std::function<bool(HousingLayerType)>;
void UpdateGrid(GameScene_House& house, const FObject& node, const IsShown& isShown = {});

/// The layer on which it would be put down where it is now; none if it doesn't fit.
HousingLayerType ChooseLayer(const PlacingPhysics2D& node, const IsShown& isShown = {});

} // namespace EditingModeGridShower

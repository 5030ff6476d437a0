/*
 * Works out which cells to colour for a thing that is being placed, and on which layer it would
 * land. Both functions ignore the layers that the caller has hidden.
 */
#include "features/housing/editing/EditingModeGridShower.h"

using enum HousingLayerType;

static constexpr Color FreeCells{0, 1, 1, 0.215f}, BlockedCells{1, 0, 0, 0.52f}, RestingCells{0, 1, 0, 0.55f};

static bool Shows(const EditingModeGridShower::IsShown& isShown, HousingLayerType layer) {
    return layer == Rug || !isShown || isShown(layer); // the rug layer can't be hidden
}

void EditingModeGridShower::UpdateGrid(GameScene_House& house, const FObject& node, const IsShown& isShown) {
    const PlacingPhysics2D& placing = *node.physicsComp;
    const bool staysOnLayer =
        placing.IsPet() || placing.furnitureLayer != eFurnitureLayer::Floor || placing.isMultiLayerFurniture;
    CellSet free, roots;
    // Pets, furniture that isn't for the floor and multi-layer furniture are checked on their
    // target layers only, other things on all layers available to them.
    for (const HousingLayerType layer : staysOnLayer ? placing.TargetLayerList() : placing.AvailableLayerList()) {
        if (!Shows(isShown, layer)) continue;
        free |= house.GetATRQuery(node.Floor()).GetUnusedPlaceableList(layer);
        roots |= placing.GetABSRoot(layer);
    }
    house.SetGridShowerFloor(node.Floor());
    // With free cells A and B and a thing standing on B and C, A is painted as free, C as blocked
    // and B as resting.
    house.GetGridShower().Show({{free - roots, FreeCells}, {roots - free, BlockedCells}, {free & roots, RestingCells}});
}

HousingLayerType EditingModeGridShower::ChooseLayer(const PlacingPhysics2D& node, const IsShown& isShown) {
    const auto fits = [&](HousingLayerType layer) { return Shows(isShown, layer) && node.IsPlaceable(layer); };
    // Multi-layer furniture needs all its target layers at once, so a single hidden or occupied
    // one gives None.
    if (node.isMultiLayerFurniture) return std::ranges::all_of(node.TargetLayerList(), fits) ? MidFloor : None;
    const auto& layers = node.AvailableLayerList();
    // Searches from the end, so the last layer in the list that fits wins.
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer)
        if (fits(*layer)) return *layer;
    return None;
}

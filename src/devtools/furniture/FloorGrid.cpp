/*
 * Draws the grid in the local space of the corner object, so it moves, turns and scales with it.
 * The inner lines come first, then the marked cells, and the outline last, on top of both.
 */
#include "devtools/furniture/FloorGrid.h"

#include "devtools/bench/Overlay.h"

void DrawFloorGrid(const SceneObject& corner, int width, int height, const Ref<FurnitureArranger>& floor,
                   HousingLayerType layer) {
    Overlay& overlay = *Overlay::Instance();
    overlay.matrix = corner.Matrix();
    const auto at = [](float column, float row) { return Vector3{column * FloorCell.x, -row * FloorCell.y}; };
    const auto w = static_cast<float>(width), h = static_cast<float>(height);

    overlay.color = {};
    // Starts at 1 and stops before the width, as the outline covers the edges: 40 columns need 39
    // lines.
    for (int x = 1; x < width; x++) overlay.Line(at(static_cast<float>(x), 0), at(static_cast<float>(x), h));
    for (int y = 1; y < height; y++) overlay.Line(at(0, static_cast<float>(y)), at(w, static_cast<float>(y)));

    overlay.color = {0, 0, 1, 0.5f};
    if (floor && layer != HousingLayerType::None)
        for (const auto [x, y] : floor->GetUnusedPlaceableList(layer).List())
            overlay.Box(at(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f), {FloorCell.x, FloorCell.y});

    // For 40 x 32 cells the outline measures 12.8 x 5.12 units.
    overlay.color = {0, 1, 0};
    overlay.WireBox(at(w / 2, h / 2), {w * FloorCell.x, h * FloorCell.y});
}

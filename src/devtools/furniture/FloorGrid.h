#pragma once
#include "engine/SceneObject.h"
#include "features/housing/placement/FurnitureArranger.h"

/// Draws a floor's cells into the overlay, and marks those where more furniture can be placed on a layer. `corner` is
/// the upper left corner.
void DrawFloorGrid(const SceneObject& corner, int width, int height, const Ref<FurnitureArranger>& floor,
                   HousingLayerType layer);
inline constexpr Vector2 FloorCell{0.32f, 0.16f}; // in world units
inline constexpr int FloorRows = 32;

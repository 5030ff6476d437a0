/*
 * Fixed measures for laying out a house: the door, the grid cells, floors, ladders and tiles, and
 * the steps between sorting orders.
 */
#pragma once
#include "engine/Vector.h"

/// The layout of a house.
namespace Constants::HousingValues {

// In cells this is 1.28 / 0.32 = 4 across and 2.24 / 0.16 = 14 down.
inline constexpr Vector3 mainDoorPos{1.28f, -2.24f, -0.25f};  // in world units
inline constexpr float CellWidth = 0.32f, CellHeight = 0.16f; // in world units
inline constexpr int PlaceablePlaceStartXPos = 18;
inline constexpr int MaxFloor = 3;
inline constexpr int HouseExpansionWidth = 8;
inline constexpr int HouseBaseWidth = 40;
inline constexpr int HouseMaxExpansionWidth = 96;
inline constexpr int HouseFloorHeight = 32;
inline constexpr int LadderSnapPosX = 12;
inline constexpr int HouseHeightExtraOffset = 4;
inline constexpr int ATRFloorPosY = 9;
inline constexpr int ATRFloorHeight = 23;
inline constexpr int ATRLadderPosX = 12;
inline constexpr int ATRDoorWallStart = 6;
// Each sorting offset is a whole multiple of the next smaller one: 8192 = 2 * 4096, 4096 = 16 *
// 256, 256 = 8 * 32. Keep this when changing one, or the ranges overlap.
inline constexpr int FloorSortingOrderOffset = 8192;
inline constexpr int SpecialFrontSortingOrderOffset = 4096;
inline constexpr int MultiLayerSortingOrderOffset = 256;
inline constexpr int LayerSortingOrderOffset = 32;
inline constexpr int FloorFoundationHeight = 64;
inline constexpr int FloorTileHeight = 128;
inline constexpr int WallTileHeight = 512;
inline constexpr int LadderTopFloorHeight = 256;

} // namespace Constants::HousingValues

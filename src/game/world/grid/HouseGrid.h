#pragma once
#include "game/world/grid/XYATR.h"
#include "ground/data/grid/ATRGrid.h"

struct UserHouseData;

/// The tile attributes of a house. The ground floor is always at the bottom, for any number of floors.
namespace HouseGrid {

inline constexpr int Rows = 100;

ATRGrid OfBuilding(const UserHouseData& house);
/// Has the size of the building's grid, with 0 where there is no furniture.
ATRGrid OfFurniture(const ATRGrid& building, const MovementATRInfo& furniture);
void Overlay(ATRGrid& grid, const ATRGrid& building, const ATRGrid& furniture);

} // namespace HouseGrid

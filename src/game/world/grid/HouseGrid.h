#pragma once
#include "game/world/grid/XYATR.h"
#include "ground/data/grid/ATRGrid.h"

struct UserHouseData;

/// The tile attributes of a house. Its ground floor lies lowest, whatever the number of floors.
namespace HouseGrid {

inline constexpr int Rows = 100;

ATRGrid OfBuilding(const UserHouseData& house);
/// As large as the building's, and 0 where no furniture is.
ATRGrid OfFurniture(const ATRGrid& building, const MovementATRInfo& furniture);
void Overlay(ATRGrid& grid, const ATRGrid& building, const ATRGrid& furniture);

} // namespace HouseGrid

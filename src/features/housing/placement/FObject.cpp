/*
 * Keeps an object's cell, floor, parent in the scene and drawn position in step, and announces
 * moves and destruction.
 */
#include "features/housing/placement/FObject.h"

#include "features/housing/placement/IFurnitureShower.h"
#include "ground/data/tables/maps/cMap.h"

using namespace Constants::HousingValues;

COMPONENT(FObject);

bool FObject::MoveTo(XY cell, int floor, HousingLayerType layer) {
    floor = std::clamp(floor, 0, MaxFloor - 1);
    // For an object wider than the house, std::max keeps the upper limit from falling below the
    // lower one, which std::clamp requires.
    const int right = std::max(floors->HouseWidth() - physicsComp->Width(), PlaceablePlaceStartXPos);
    const int lowest = std::max(HouseFloorHeight - physicsComp->Height(), 0);
    cell = {std::clamp(cell.x, PlaceablePlaceStartXPos, right), std::clamp(cell.y, 0, lowest)};
    if (cell == Cell() && floor == curFloor && layer == Layer()) return false;
    // curFloor starts at -1, so the first move always sets a parent.
    if (std::exchange(curFloor, floor) != floor) Object().SetParent(floors->GetRootOfFloor(floor), false);
    physicsComp->MoveTo(cell, layer);
    Object().SetLocalPosition({cMap::GetWorldPosX(cell.x), -cMap::GetWorldPosY(cell.y), 0});
    onMoved(*this);
    return true;
}

void FObject::DestroyObj() {
    onDestoy(*this);
    Destroy(&Object());
}

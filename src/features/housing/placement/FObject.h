#pragma once
#include "engine/SceneObject.h"
#include "features/housing/placement/PlacingPhysics2D.h"

class IFurnitureShower;

/// The floors that things stand on: the house's scene.
struct HouseFloors {
    virtual int HouseWidth() const = 0; // of the widest, in cells
    virtual Ref<SceneObject> GetRootOfFloor(int floor) const = 0;

protected:
    ~HouseFloors() = default;
};

/// A piece of furniture or a pet in the house that is shown. It goes where MoveTo says, and its placement and its
/// drawing follow. FObjectSystem makes them.
class FObject : public Component {
public:
    int64_t seq = 0; // of the owned furniture or pet; in another player's house its place in the list
    bool isPet = false;
    std::unique_ptr<PlacingPhysics2D> physicsComp;
    Ref<IFurnitureShower> shower;

    /// Its upper left cell; what lies outside the house is moved inside. False if nothing changed.
    bool MoveTo(XY cell, int floor, HousingLayerType layer);
    bool MoveTo(XY cell) { return MoveTo(cell, curFloor, physicsComp->CurLayerType()); }
    bool MoveTo(int floor, HousingLayerType layer) { return MoveTo(Cell(), floor, layer); }
    XY Cell() const { return physicsComp->Position(); }
    int Floor() const { return curFloor; } // from the ground floor, 0
    HousingLayerType Layer() const { return physicsComp->CurLayerType(); }
    Signal<FObject&> onMoved;

    /// Ends it, as when it goes back into the inventory. Leaving the house just drops the objects.
    void DestroyObj();
    Signal<FObject&> onDestoy;

private:
    friend class FObjectSystem;
    const HouseFloors* floors = nullptr;
    int curFloor = -1;
};

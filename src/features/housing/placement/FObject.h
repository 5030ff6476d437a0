#pragma once
#include "engine/SceneObject.h"
#include "features/housing/placement/PlacingPhysics2D.h"

class IFurnitureShower;

/// The floors of a house; implemented by the house's scene.
struct HouseFloors {
    virtual int HouseWidth() const = 0; // width of the widest floor, in cells
    virtual Ref<SceneObject> GetRootOfFloor(int floor) const = 0;

protected:
    ~HouseFloors() = default;
};

/// A piece of furniture or a pet in the current house. MoveTo updates its position, its placement and its drawing.
/// Created by FObjectSystem.
class FObject : public Component {
public:
    int64_t seq = 0; // serial number of the furniture or pet; in another player's house, its index in the list
    bool isPet = false;
    std::unique_ptr<PlacingPhysics2D> physicsComp;
    Ref<IFurnitureShower> shower;

    /// `cell` is the object's new upper left cell; if necessary, it is moved inside the house. Returns false if nothing
    /// changed.
    bool MoveTo(XY cell, int floor, HousingLayerType layer);
    bool MoveTo(XY cell) { return MoveTo(cell, curFloor, physicsComp->CurLayerType()); }
    bool MoveTo(int floor, HousingLayerType layer) { return MoveTo(Cell(), floor, layer); }
    XY Cell() const { return physicsComp->Position(); }
    int Floor() const { return curFloor; } // the ground floor is 0
    HousingLayerType Layer() const { return physicsComp->CurLayerType(); }
    Signal<FObject&> onMoved;

    /// Destroys the object, for example when it is returned to the inventory. Not used when the hero leaves the house.
    void DestroyObj();
    Signal<FObject&> onDestoy;

private:
    friend class FObjectSystem;
    const HouseFloors* floors = nullptr;
    int curFloor = -1;
};

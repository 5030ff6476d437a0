#pragma once
#include "engine/Signal.h"
#include "features/housing/placement/CellSet.h"
#include "game/world/grid/XYATR.h"
#include "ground/data/tables/housing/HousingLayers.h"

#include <array>

class FObject;
class FurnitureArranger;
class PetArranger;
struct FurnitureATR;

/// What a footprint has for the placement. The rows of something on the floor count from its highest surface on.
struct ATRRefinery {
    ATRRefinery(const FurnitureATR& atr, eFurnitureLayer layer);
    int width, height;
    std::vector<XYATR> cells;
};

/// Cells, both ends included. One without anything to rest on overlaps nothing.
struct NodeBounds {
    int minX = 0, maxX = 0, minY = 0, maxY = 0;
    bool Overlaps(const NodeBounds& b) const {
        return maxX >= b.minX && b.maxX >= minX && maxY >= b.minY && b.maxY >= minY;
    }
    NodeBounds Moved(XY by) const { return {minX + by.x, maxX + by.x, minY + by.y, maxY + by.y}; }
};

/*
Where something stands in a house, what it rests on and what rests on it: plain data without a scene. Furniture, pets,
and the layers of a floor that carry all else have one each.

A piece moves with MoveTo. Placed, it is known to its floor's arranger: take it out, move it, ask IsPlaceable, put it
in. One that reaches through the three floor layers has a footprint for each of them.
*/
class PlacingPhysics2D {
public:
    using Node = PlacingPhysics2D;
    PlacingPhysics2D(std::vector<ATRRefinery> groups, eFurnitureLayer layer, eFurnitureType type);
    PlacingPhysics2D(eFurnitureLayer layer, int floorWidth); // a layer of a floor
    ~PlacingPhysics2D();
    PlacingPhysics2D(const PlacingPhysics2D&) = delete;

    const eFurnitureLayer furnitureLayer;
    const eFurnitureType furnitureType;
    const bool isMultiLayerFurniture;
    Ref<FObject> fObject;
    int Width() const { return width; }
    int Height() const { return height; }
    bool IsLayer() const { return furnitureType == eFurnitureType::LayerNode; }
    bool IsPet() const { return furnitureType == eFurnitureType::Pet; }

    void MoveTo(XY cell, HousingLayerType layer); // its upper left cell
    XY Position() const { return position; }
    HousingLayerType CurLayerType() const { return curLayerType; }
    void SetArranger(Ref<FurnitureArranger> furniture, Ref<PetArranger> pets);

    using Layers = std::vector<HousingLayerType>;
    const Layers& AvailableLayerList() const { return availableLayers; } // where it may stand
    const Layers& TargetLayerList() const { return targetLayers; }       // those it takes up
    NodeBounds GetBounds(HousingLayerType layer) const;

    bool IsPlaceable(HousingLayerType layer) const;
    bool IsUnplaceable() const { return IsPet() || children.empty(); } // it can be taken out
    void PutInNode();
    void PutOutNode();
    Signal<PlacingPhysics2D&> onPlaced, onUnplaced;
    HousingLayerType LayerNodePlaced() const { return layerNodePlaced; } // None while it isn't placed
    bool IsPlaced() const { return layerNodePlaced != HousingLayerType::None; }
    bool IsValid = true; // false: it found no place when the house was loaded

    // Its cells on a layer: what it rests with, what others can stand on, and what of that is free.

    CellSet GetABSRoot(HousingLayerType layer) const;
    const CellSet& GetABSPlaceablePlaceList(HousingLayerType layer) const { return Of(placeable, layer); }
    const CellSet& GetABSUnusedPlaceableList(HousingLayerType layer) const { return Of(unused, layer); }
    const std::vector<XYATR>& GetABSMovementATRList() const { return movement; } // for those who walk there

    const std::vector<Node*>& Parents() const { return parents; } // what it stands on
    bool HasChildren() const { return !children.empty(); }

    // The order in which it is drawn: how many pieces are below it since the last that reaches through layers, and how
    // many of those there are, it included.
    int rank = 0, multiLayerRank = 0;

private:
    friend class FurnitureArranger;
    struct Group {
        std::vector<XY> roots, surfaces;
        std::vector<XYATR> movement;
        NodeBounds bounds;
    };
    using PerLayer = std::array<CellSet, HousingLayerCount>;
    static const CellSet& Of(const PerLayer& sets, HousingLayerType layer);
    const Group& GroupOf(HousingLayerType layer) const;

    void Place();
    void Unplace();
    void Link(Node& child);
    void DisLink(Node& child);
    void DisLinkAll();
    void UpdateUnusedPlaceableList();
    void Reset();
    void Resize(int floorWidth); // a layer

    int width = 0, height = 0;
    std::vector<Group> groups;
    Layers availableLayers, targetLayers;
    XY position{-1, -1};
    HousingLayerType curLayerType = HousingLayerType::None, layerNodePlaced = HousingLayerType::None;
    PerLayer placeable, unused;
    std::vector<XYATR> movement;
    std::vector<Node*> parents, children;
    int parentsCount = 0; // while ranks are worked out
    Ref<FurnitureArranger> arrangerToUse;
    Ref<PetArranger> petArrangerToUse;
};
